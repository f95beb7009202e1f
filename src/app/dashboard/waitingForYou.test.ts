import { expect, test } from 'vitest';
import type { HomeCard, HomeCardKind } from '#/app/attention/homeCard';
import {
  attentionButton,
  carriedOverSummary,
  splitWithTeam,
  summarizeTaskGroups,
  teamGroupSummary,
  waitingForYouSentence,
} from '#/app/dashboard/waitingForYou';
import { appointment } from '#/model/appointment';
import type { WorkPipelineItem, WorkPipelineStage } from '#/model/workPipeline';

test.each([
  [2, 3, 'Onayını bekleyen 2 teklif ve ilgilenmen gereken 3 konu var.'],
  [1, 0, 'Onayını bekleyen 1 teklif var.'],
  [0, 1, 'İlgilenmen gereken 1 konu var.'],
  [0, 0, 'Senden bekleyen bir şey yok.'],
])('%i quotes and %i subjects', (quotes, subjects, sentence) => {
  expect(waitingForYouSentence(quotes, subjects)).toBe(sentence);
});

test('the stages of work in figures', () => {
  const stage = (key: WorkPipelineStage['key'], title: string, ...amounts: (number | null)[]) => ({
    key,
    title,
    items: amounts.map((amount) => ({ amount }) as WorkPipelineItem),
  });
  expect(
    summarizeTaskGroups([
      stage('kesif', 'Keşif', null),
      stage('onay', 'Onay bekliyor', 400, null, 50),
      stage('hakedis', 'Hak ediş', 900),
    ]),
  ).toEqual([
    { key: 'kesif', label: 'Keşif', count: 1, amount: 0 },
    { key: 'onay', label: 'Onay', count: 3, amount: 450 },
  ]);
});

const card = (kind: HomeCardKind, lines = 1, fields: Partial<HomeCard> = {}) =>
  ({
    kind,
    summary: kind,
    lines: Array.from({ length: lines }, () => ({ onTap: () => 'line' })),
    ...fields,
  }) as HomeCard;

test('what somebody of the staff answers for isn’t the owner’s', () => {
  const cards = [card('belge'), card('stok'), card('kontrol'), card('gider'), card('isBaslangici')];
  const kinds = (duties: string[]) => splitWithTeam(cards, new Set(duties)).mine.map(({ kind }) => kind);
  expect(kinds([])).toEqual(['belge', 'stok', 'kontrol', 'gider', 'isBaslangici']);
  expect(kinds(['depo', 'muhendis'])).toEqual(['belge', 'gider']);

  // The depot can't price the products that it has opened.
  const unpriced = [card('stok', 1, { departments: ['muhasebe'] })];
  expect(splitWithTeam(unpriced, new Set(['depo'])).mine).toEqual(unpriced);
  expect(splitWithTeam(unpriced, new Set(['depo', 'muhasebe'])).team).toEqual(unpriced);
});

test('one record is opened itself, several where they stand together', () => {
  const opensAll = () => 'all';
  expect(attentionButton(card('eksik', 1, { onTap: opensAll }))).toMatchObject({ label: 'Eksiği gör' });
  expect(attentionButton(card('eksik', 1, { onTap: opensAll }))?.run()).toBe('line');
  expect(attentionButton(card('eksik', 3, { onTap: opensAll }))).toEqual({
    label: 'Eksikleri gör',
    run: opensAll,
  });
  expect(attentionButton(card('sozlesme', 2))?.run()).toBe('line');
  expect(attentionButton(card('belge', 1, { lines: [] }))).toBeUndefined();
});

test('long lists are told by their beginning', () => {
  const now = new Date('2026-12-30T12:00:00+03:00');
  const left = (musteriAd: string, day: number) =>
    appointment.read(
      musteriAd,
      { musteriAd, zaman: { toDate: () => new Date(`2026-12-${day}T10:00:00+03:00`) } },
      now,
    );
  const jobs = [left('Ece', 26), left('', 29), left('Can', 29)];
  expect(carriedOverSummary(jobs, now)).toBe(
    'Ece · Cumartesi 10:00 · Atanmadı; Müşteri · Dün 10:00 · Atanmadı ve 1 iş daha',
  );
  const cards = [card('talep'), card('stok'), card('gider'), card('alacak')];
  expect(teamGroupSummary(cards, jobs)).toBe('Geçmişten açık kalan 3 iş · talep · stok · 2 konu daha');
});
