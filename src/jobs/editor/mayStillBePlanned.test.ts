/*
 * Puts each change that may happen to a quote or survey while the editor is open before
 * mayStillBePlanned, and checks both its answer and the message shown. The two queries and the
 * snack message are mocked around one shared object, latest, which each row fills before the call.
 * The rules that compare the old and the new quote aren't mocked.
 */
import { expect, test, vi } from 'vitest';
import type { DataRepository } from '#/data/repository';
import { mayStillBePlanned } from '#/jobs/editor/mayStillBePlanned';
import type { AppointmentEditorProps } from '#/jobs/pages';
import { appointment } from '#/model/appointment';
import { quote } from '#/model/quote';

const now = new Date('2026-12-30T09:00:00+03:00');
const survey = appointment.read('kesif', {}, now);
const sent = quote.read('satis', { durum: 'gonderildi' }, now);
/**
 * vi.mock is lifted above the imports, so what its factories use has to be hoisted as well.
 */
const latest = vi.hoisted(() => ({ sale: {}, survey: {}, told: '' }));
vi.mock('#/data/quoteQueries', () => ({ quoteAsOfNow: async () => latest.sale }));
vi.mock('#/data/appointmentQueries', () => ({ appointmentAsOfNow: async () => latest.survey }));
vi.mock('#/kit/dialogs/showSnackMessage', () => ({
  showSnackMessage: (text: string) => {
    latest.told = text;
  },
}));

const planned = 'Bu işe bu arada gün verilmiş; ikinci randevu yazılmadı.';
// Columns: the name, what the page was opened with, what the stored records have changed to, and
// the message. An empty message means that planning may go on.
test.each<[string, Partial<AppointmentEditorProps>, object, string]>([
  ['nothing stands behind it', {}, {}, ''],
  ['nothing has changed', { quote: sent, sourceVisit: survey }, {}, ''],
  ['a colleague gave the sale a day', { quote: sent }, { durum: 'kabul', randevuId: 'baska' }, planned],
  ['it was saved before, and the answer was lost', { quote: sent }, { randevuId: 'benim' }, ''],
  ['a colleague gave the survey a day', { sourceVisit: survey }, { sonrakiRandevuId: 'baska' }, planned],
  ['the customer has accepted', { quote: sent }, { durum: 'kabul' }, ''],
  ['he refused long ago', { quote: { ...sent, durum: 'ret' } }, { durum: 'ret' }, ''],
  ['he has refused', { quote: sent }, { durum: 'ret' }, 'Müşteri bu teklifi bu arada reddetti.'],
  [
    'there is a new price',
    { quote: sent },
    { durum: 'revize' },
    'Bu teklif bu arada revize edildi; yenisinden randevu ver.',
  ],
  ['it was cancelled', { quote: sent }, { durum: 'iptal' }, 'Bu teklif bu arada iptal edildi.'],
])('while the page was open, %s', async (_, opened, changes, told) => {
  // The changes go onto both records, but only the one that the page was opened with is read.
  // Emptying told keeps the message of one row out of the next.
  Object.assign(latest, { sale: { ...sent, ...changes }, survey: { ...survey, ...changes }, told: '' });
  expect(await mayStillBePlanned({} as DataRepository, opened, 'benim')).toBe(told === '');
  expect(latest.told).toBe(told);
});
