import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { appointmentStateLabel } from '#/model/appointmentState';
import { job } from '#/model/job';
import { quote } from '#/model/quote';
import { openReceivables } from '#/model/receivables';
import {
  buildWorkPipelineItems,
  isWaitingTooLong,
  type OpenWork,
  stageSumText,
  type WorkStageKey,
  waitingAgeText,
} from '#/model/workPipeline';
import type { Fields } from '#/model/writes';

const now = momentAt(2026, 12, 30, 11, 1);
const day = (date: number, hour = 10) => ({ toDate: () => momentAt(2026, 12, date, hour) });
const visit = (id: string, fields: Fields) =>
  appointment.read(id, { musteriAd: 'Kaya', zaman: day(30), ...fields }, now);
const sold = (id: string, fields: Fields) =>
  quote.read(id, { musteriAd: ' ', iscilik: 1000, tarih: day(20), no: 7, ...fields }, now);

const nothing: OpenWork = {
  appointments: [],
  surveysAwaitingJob: [],
  awaitingControl: [],
  quotes: [],
  awaitingApproval: [],
  salesAwaitingAppointment: [],
  receivables: null,
  showFinance: false,
  technicianBalances: null,
  memberName: (uid) => (uid === 'u1' ? 'Ada' : ''),
  customerName: () => '',
};
function cardsOf(key: WorkStageKey, work: Partial<OpenWork>) {
  const stage = buildWorkPipelineItems({ ...nothing, ...work }, now).find((one) => one.key === key)!;
  return {
    sum: stageSumText(key, stage.items),
    cards: stage.items.map(({ target, status, amount }) => [target.id, status, amount]),
  };
}

test('a visit stands in the stage of its state, the longest waiting first', () => {
  const appointments = [
    visit('survey', { tur: 'kesif' }),
    visit('surveyed', { tur: 'kesif', durum: 'tamam' }),
    visit('meeting', { tur: 'gorusme' }),
    visit('cancelled', { durum: 'iptal' }),
    visit('ahead', { zaman: day(31), atananAd: 'Can', teklifId: 't1' }),
    visit('forgotten', { zaman: day(25), teklifId: 'older' }),
    visit('late', { durum: 'basladi', baslama: day(30), sure: 60, atananAd: 'Can' }),
    visit('open-ended', { durum: 'basladi', baslama: day(29), sure: 0 }),
    visit('road', { durum: 'yolda', yolaCikis: day(28) }),
  ];
  const work = { appointments, quotes: [sold('t1', {})] };
  expect(cardsOf('kesif', work)).toEqual({
    sum: 'tutar keşifte belli olur',
    cards: [['survey', 'atanmadı', null]],
  });
  expect(cardsOf('planlama', work)).toEqual({
    sum: '1.000\u00a0₺',
    cards: [
      ['forgotten', 'usta atanmadı', null],
      ['ahead', 'Can · 31.12', 1000],
    ],
  });
  expect(cardsOf('sahada', work)).toEqual({
    sum: '',
    cards: [
      ['road', 'yolda', null],
      ['open-ended', 'işte', null],
      ['late', 'Can · süresini aştı', null],
    ],
  });
});

test('money to collect: the job of a sale counts on the sale alone', () => {
  const debt = (id: string, fields: Fields) =>
    job.read(id, { musteriId: id, iscilik: 300, tarih: day(1), ...fields }, now);
  const jobs = [
    debt('past', { odemeGunu: day(29, 23) }),
    debt('today', { odemeGunu: day(30, 1), odenen: 100 }),
    debt('part', { odenen: 100 }),
    debt('ofSale', { randevuId: 'r1' }),
  ];
  const sales = [
    sold('sale', { durum: 'kabul', randevuId: 'r1', odenen: 999, sonucTarihi: day(30) }),
    sold('paid', { durum: 'kabul', odenen: 1000 }),
  ];
  expect(cardsOf('tahsilat', { receivables: openReceivables(jobs, sales, true) })).toEqual({
    sum: '701\u00a0₺ kalan',
    cards: [
      ['part', 'kısmi ödeme', 200],
      ['past', 'ödeme günü geçti', 300],
      ['today', 'ödeme günü 30.12', 200],
      ['sale', 'kısmi ödeme', 1],
    ],
  });
});

test('pay of technicians: balances of 1 lira and more, else what the visits say', () => {
  const balance = (name: string, balance: number) => ({ name, balance });
  const technicianBalances = new Map([
    ['u1', balance(' ', 1)],
    ['u2', balance('Can', 0)],
  ]);
  expect(cardsOf('hakedis', { showFinance: true, technicianBalances }).cards).toEqual([
    ['u1', 'ödenecek', 1],
  ]);
  const done = { durum: 'tamam', hakedis: 50, atananUid: 'u1' };
  const appointments = [
    visit('a', done),
    visit('b', done),
    visit('c', { ...done, hakedisOdeme: day(1) }),
    visit('d', { ...done, durum: 'iptal' }),
  ];
  expect(cardsOf('hakedis', { showFinance: true, appointments }).cards).toEqual([
    ['u1', 'bakiyeye yazıldı', 100],
  ]);
});

test('waiting is counted in calendar days and worries from the fourth on; work ahead tells its day', () => {
  const texts = [32, 31, 30, 29, 27, 26].map((date) => waitingAgeText({ date: day(date, 23).toDate() }, now));
  expect(texts).toEqual(['2 gün sonra', 'yarın', 'bugün', '1 gün', '3 gün', '4 gündür bekliyor']);
  expect(isWaitingTooLong({ date: day(27, 1).toDate() }, now)).toBe(false);
});

test('the state of a visit in words', () => {
  const rows: [Fields, string][] = [
    [{}, 'Bekliyor'],
    [{ durum: 'basladi', tur: 'kesif' }, 'Keşifte'],
    [{ durum: 'tamam', tur: 'gorusme', kontrol: 'eksik' }, 'Görüşüldü'],
    [{ durum: 'tamam', kontrol: 'eksik', kapanis: day(1) }, 'Eksik var'],
    [{ durum: 'tamam', kapanis: day(1) }, 'Kapandı'],
    [{ durum: 'tamam' }, 'Kapatılmadı'],
  ];
  for (const [fields, label] of rows) expect(appointmentStateLabel(visit('a', fields))).toBe(label);
});
