import { expect, test } from 'vitest';
import { completedFigures, completedJobs } from '#/field/home/completedJobs';
import { fieldJobState, listRequestStatus, workLine } from '#/field/home/fieldJobTexts';
import { isRepeatedTap, rememberTap } from '#/field/home/repeatedTap';
import { setOutQuestions } from '#/field/home/setOutQuestions';
import { appointment } from '#/model/appointment';
import { materialRequest } from '#/model/materialRequest';
import type { Fields } from '#/model/writes';

const now = new Date('2026-03-09T09:00:00+03:00');
const job = (fields: Fields, zaman = now) => ({ ...appointment.read('is', fields, now), zaman });
const list = (fields: Fields) => materialRequest.read('liste', { tur: 'liste', ...fields }, now);

test.each([
  [{ durum: 'basladi', tur: 'kesif' }, 'Keşiftesin'],
  [{ durum: 'tamam', tur: 'kesif' }, 'Keşif yapıldı'],
  [{ durum: 'tamam', tur: 'kesif', kontrol: 'tamam' }, 'Teslim edildi'],
  [{ durum: 'tamam', kontrol: 'eksik', eksikler: [{ metin: 'a' }, { kapandi: true }] }, '1 eksik var'],
  [{ durum: 'tamam' }, 'Bitti'],
])('%o reads "%s"', (fields, text) => {
  expect(fieldJobState(job(fields)).text).toBe(text);
});

test('a survey is named once', () => {
  expect(workLine(job({ tur: 'kesif', aciklama: 'Klima', cihazBaslik: 'Salon' }))).toBe(
    'Keşif · Klima · Salon',
  );
  expect(workLine(job({ tur: 'kesif', aciklama: 'KEŞİF, klima' }))).toBe('KEŞİF, klima');
});

test.each([
  [{ kalemler: [{ ad: 'a', hazir: true }, { ad: 'b' }] }, 'Depo hazırlıyor (1/2)'],
  [{ durum: 'hazir' }, 'Malzeme hazır, depodan teslim al'],
  [{ durum: 'hazir', randevuIptal: true }, 'İş iptal edildi'],
  [{ durum: 'teslim', randevuIptal: true }, 'Malzemeyi teslim aldın'],
  [{ durum: 'teslim', ustaOnay: 'duzeltme' }, 'Düzeltme istedin · depo bakıyor'],
])('material that is %o: %s', (fields, text) => {
  expect(listRequestStatus(list(fields)).text).toBe(text);
});

test('setting out asks about another day, other jobs and missing material, and else nothing', () => {
  const tomorrow = job({}, new Date('2026-03-10T08:00:00+03:00'));
  const others = [job({ musteriAd: 'Can Ak', durum: 'basladi' }), job({ durum: 'yolda' })];
  const ask = (one: typeof tomorrow, more: Partial<Parameters<typeof setOutQuestions>[1]>) =>
    setOutQuestions(one, { others: [], requests: [], now, ...more }).map(({ title, text }) => [title, text]);

  expect(ask(job({}), { requests: [list({ durum: 'teslim' })] })).toEqual([]);
  expect(ask(tomorrow, { others, requests: [list({})] })).toEqual([
    ['Bu iş bugünün değil', 'Yarın · 10 Mart Salı için planlı. Bugün yola çıkılsın mı?'],
    ['Can Ak işi açık', 'Önce onu bitir. Yine de bu işe yola çıkılsın mı?'],
    ['Başka bir iş işi açık', 'O işe yola çıkmıştın; bu işe çıkarsan o iş yeniden "Bekliyor" olur.'],
    ['Malzeme teslim alınmadı', 'Depo malzemeni henüz hazırlamadı. Yine de yola çıkılsın mı?'],
  ]);
});

test('two taps on one job within 700 ms are one, also after a question in between', () => {
  const taps = [0, 699, 700].map((time) => isRepeatedTap('a', time));
  expect(taps).toEqual([false, true, false]);
  expect(isRepeatedTap('b', 701)).toBe(false);
  rememberTap('a', 5000);
  expect(isRepeatedTap('a', 5600)).toBe(true);
});

test('finished jobs count from Monday and from the first of the month', () => {
  const done = (zaman: string, kapanis = '') => ({
    ...job({ durum: 'tamam' }, new Date(zaman)),
    kapanis: kapanis ? new Date(kapanis) : null,
  });
  const jobs = [
    done('2026-03-08T15:00:00+03:00'),
    done('2026-02-27T15:00:00+03:00', '2026-03-09T08:00:00+03:00'),
    done('2026-02-20T15:00:00+03:00'),
    job({}),
  ];
  const figures = completedFigures(completedJobs(jobs), now).map(({ value }) => value);
  expect(figures).toEqual([1, 1, 2, 3]);
  expect(completedFigures(undefined, now)[3]).toEqual({ label: '60 gün', value: undefined });
});
