import { expect, test } from 'vitest';
import { paymentRowTexts } from '#/cash/payment/paymentRowTexts';
import { collection } from '#/model/collection';
import { job } from '#/model/job';
import { now, owner } from '#/model/samples.test.support';

test('of two equal payments, that of the cancelled job says so', () => {
  const jobs = [
    job.read('stays', { islemler: ['Arıza'] }, now),
    job.read('twice', { islemler: ['Arıza'], iptal: true }, now),
  ];
  const [stays, twice] = jobs.map(({ id }) =>
    paymentRowTexts(collection.read('t', { isId: id, tutar: 600, yontem: 'Kart' }, now), jobs, [], owner),
  );
  expect(twice).toEqual({ title: 'Arıza', subtitle: `İptal edilen iş · ${stays!.subtitle}` });
});
