import { expect, test } from 'vitest';
import {
  deliveryTexts,
  hasSalesContract,
  hasServiceForm,
  quoteTexts,
  salesContractTexts,
  serviceFormTexts,
} from '#/contracts/customerPapers/paperTexts';
import { appointment } from '#/model/appointment';
import { job } from '#/model/job';
import { workHistory } from '#/model/jobOfVisit';
import { quote } from '#/model/quote';
import { workshopIntake } from '#/model/workshopIntake';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-30T09:00:00Z');
const form = (fields: Fields) =>
  serviceFormTexts(job.read('i', { formNo: 12, iscilik: 1500, islemler: ['Bakım'], ...fields }, now));
const offer = (fields: Fields) => quote.read('q', { no: 42, iscilik: 1500, ...fields }, now);

test('a form says what is still owed, unless it was cancelled', () => {
  expect(form({ odenen: 500 })).toEqual({
    title: 'Form 12 · Bakım',
    subtitle: '30.12.2026 · 1.500\u00a0₺ · kalan 1.000\u00a0₺',
  });
  expect(form({ iptal: true }).subtitle).toBe('30.12.2026 · 1.500\u00a0₺ · iptal edildi');
});

test('approved work that was sold or agreed on before has its form, also while nobody has opened it', () => {
  const listed = (fields: Fields) => {
    const visit = appointment.read(
      'r',
      { tur: 'is', durum: 'tamam', aciklama: 'Klima montajı', ...fields },
      now,
    );
    return workHistory([], [visit])
      .filter(hasServiceForm)
      .map((one) => serviceFormTexts(one).title);
  };
  expect(listed({ kontrol: 'tamam' })).toEqual(['Form · Klima montajı']);
  expect(listed({ kontrol: 'bekliyor' })).toEqual([]);
  expect(listed({ kontrol: 'bekliyor', formNo: 7 })).toEqual(['Form 7 · Klima montajı']);
});

test.each([
  ['kabul', 'satış'],
  ['ret', 'olmadı'],
  ['gonderildi', 'açık'],
  ['revize', 'revize edildi'],
])('a quote in state %s is told as "%s"', (durum, told) => {
  expect(quoteTexts(offer({ durum })).subtitle).toBe(`30.12.2026 · ${told}`);
});

test('a contract tells who still has to sign', () => {
  const state = (fields: Fields) => {
    const one = offer(fields);
    return hasSalesContract(one) ? Object.values(salesContractTexts(one)).join(': ') : undefined;
  };
  const tarih = { toDate: () => new Date('2026-03-05T09:00:00Z') };
  expect(state({})).toBeUndefined();
  expect(state({ isyeriDisi: true })).toBe(
    'Evde satış sözleşmesi · T-0042: yazdırılıp el yazısıyla tamamlanır',
  );
  expect(state({ sozlesme: { tarih } })).toBe(
    'Satış sözleşmesi · T-0042: müşteri imzaladı · firma imzası bekleniyor',
  );
  expect(state({ sozlesme: { tarih, satisciImza: 'x' } })).toBe(
    'Satış sözleşmesi · T-0042: imzalı · 05.03.2026',
  );
});

test('a device in the workshop is told by its paper, and where it is', () => {
  const intake = (fields: Fields) => workshopIntake.read('abcdef1', { tur: 'Kombi', ...fields }, now);
  expect(deliveryTexts(intake({ no: 7, marka: 'Baymak', durum: 'iade' }), true)).toEqual({
    title: 'AT-0007 · Kombi · Baymak',
    subtitle: '30.12.2026 · geri verildi',
  });
  expect(deliveryTexts(intake({}), true).title).toBe('Numara bekliyor · Kombi');
  expect(deliveryTexts(intake({}), false).title).toBe('AT-ABCDEF · Kombi');
});
