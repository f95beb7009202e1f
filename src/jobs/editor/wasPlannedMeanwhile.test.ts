/*
 * Checks wasPlannedMeanwhile against stored records that change between the calls. The mocked
 * queries return whatever latest holds at that moment, so the steps build on each other and their
 * order matters.
 */
import { expect, test, vi } from 'vitest';
import type { DataRepository } from '#/data/repository';
import { wasPlannedMeanwhile } from '#/jobs/editor/wasPlannedMeanwhile';
import { appointment } from '#/model/appointment';
import { quote } from '#/model/quote';

const now = new Date('2026-12-30T09:00:00+03:00');
const sale = quote.read('satis', {}, now);
const survey = appointment.read('kesif', {}, now);
/**
 * Hoisted, because the mock factories below run before the ordinary constants of this module
 * exist.
 */
const latest = vi.hoisted(() => ({ sale: {}, survey: {} }));
vi.mock('#/data/quoteQueries', () => ({ quoteAsOfNow: async () => latest.sale }));
vi.mock('#/data/appointmentQueries', () => ({ appointmentAsOfNow: async () => latest.survey }));

test('a sale or survey gets one day, also from two people at once', async () => {
  const asked = (opened: object) => wasPlannedMeanwhile({} as DataRepository, opened, 'benim');
  Object.assign(latest, { sale, survey });
  expect(await asked({})).toBe(false);
  expect(await asked({ quote: sale, sourceVisit: survey })).toBe(false);

  // Only the sale is replaced. The survey keeps its earlier state, but without a sourceVisit it
  // isn't read.
  Object.assign(latest, { sale: { ...sale, randevuId: 'baska' } });
  expect(await asked({ quote: sale })).toBe(true);
  // Its answer was lost, and he saves once more.
  Object.assign(latest, { sale: { ...sale, randevuId: 'benim' } });
  expect(await asked({ quote: sale })).toBe(false);

  // The sale still carries 'benim' from the step before; without a quote it plays no part.
  Object.assign(latest, { survey: { ...survey, sonrakiRandevuId: 'baska' } });
  expect(await asked({ sourceVisit: survey })).toBe(true);
});
