import { expect, test } from 'vitest';
import { stageFigures, waitingForYouSentence } from '#/app/dashboard/waitingForYou';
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
    sumText: '',
    items: amounts.map((amount) => ({ amount }) as WorkPipelineItem),
  });
  expect(
    stageFigures([
      stage('kesif', 'Keşif', null),
      stage('onay', 'Onay bekliyor', 400, null, 50),
      stage('hakedis', 'Hak ediş', 900),
    ]),
  ).toEqual([
    { key: 'kesif', label: 'Keşif', count: 1, amount: 0 },
    { key: 'onay', label: 'Onay', count: 3, amount: 450 },
  ]);
});
