import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { jobActionRights } from '#/jobs/actions/jobActionRights';
import {
  cancelJobQuestion,
  deleteJobQuestion,
  jobDeletionBlocker,
  jobDeletionWrites,
} from '#/jobs/actions/jobDeletion';
import { jobNotes, lockedJobNotice } from '#/jobs/actions/jobSheetTexts';
import { refundableOfJob } from '#/jobs/actions/refundableOfJob';
import { appointment } from '#/model/appointment';
import { job } from '#/model/job';
import { now, owner } from '#/model/samples.test.support';
import { user } from '#/model/user';
import { type Fields, plus, serverTime } from '#/model/writes';

const on = (date: string) => ({ toDate: () => new Date(`${date}T12:00:00+03:00`) });
const read = (fields: Fields) =>
  job.read('i1', { tarih: on('2026-12-20'), islemler: ['Kombi bakımı'], iscilik: 1000, ...fields }, now);
const visit = (fields: Fields) => appointment.read('r1', fields, now);

const alone = user.read('tek', { firmaAdi: 'Poyraz' }, now);
const member = (duty: string) => user.read('ada', { rol: 'calisan', departmanlar: [duty] }, now);

test('what left the house with a number, a signature or money is cancelled, never deleted', () => {
  const rows: [Fields, typeof owner, string[]][] = [
    [{}, owner, ['mayEdit', 'mayDelete']],
    [{ formNo: 17 }, owner, ['mayEdit', 'mayCancel']],
    [{ odenen: 100 }, owner, ['mayEdit', 'mayCancel']],
    [{ imza: 'PNG' }, owner, ['mayCancel']],
    [{ iptal: true }, owner, []],
    [{}, member('mudur'), ['mayEdit', 'mayCancel']],
    [{}, member('ofis'), ['mayEdit']],
    [{ cari: true }, member('ofis'), []],
    [{}, member('muhasebe'), []],
  ];
  for (const [fields, person, rights] of rows) {
    const may = Object.entries(jobActionRights(read(fields), person, owner)).filter(([, right]) => right);
    expect([fields, person.departmanlar, may.map(([name]) => name)]).toEqual([
      fields,
      person.departmanlar,
      rights,
    ]);
  }
});

test('a job stays when anything depends on it, also what only the server knows', () => {
  const free = { isPaid: false, appointment: visit({}) };
  const rows: [Fields, Partial<typeof free>, string | undefined][] = [
    [{}, {}, undefined],
    [{ iptal: true, formNo: 17 }, {}, 'İptal edilen iş silinmez.'],
    [{ formNo: 17, imza: 'PNG' }, {}, 'Servis formu numarası verilmiş (No 17).'],
    [{ odenen: 1 }, { isPaid: true }, 'Bu işe ödeme alınmış.'],
    [{}, { isPaid: true }, 'Bu işin ödeme kaydı var.'],
    [{}, { appointment: visit({ formNo: 18 }) }, 'Randevusunun servis formu var.'],
    [{}, { appointment: visit({ kontrolImza: 'PNG' }) }, 'Randevusu imzalı.'],
    [{}, { appointment: visit({ hakedisOdeme: on('2026-12-25') }) }, 'Ustanın hak edişi ödenmiş.'],
    [{}, { appointment: visit({ hakedis: 750 }) }, "Ustanın hak edişi yazılmış; önce Hak ediş'te sıfırla."],
  ];
  for (const [fields, around, reason] of rows) {
    expect(jobDeletionBlocker(read(fields), { ...free, ...around })).toBe(reason);
  }
});

test('a deleted job takes its visit along and gives its material back', () => {
  const repository = repositoryFor(alone);
  const malzemeler = [
    { ad: 'Filtre', stokId: 'filtre', miktar: 2 },
    { ad: 'Conta', miktar: 1 },
  ];
  const used = read({ randevuId: 'r1', malzemeler });
  const sonHareket = { tur: 'iade', kaynak: 'i1', aciklama: '', yapan: 'Poyraz', an: serverTime };
  expect(jobDeletionWrites(repository, used, { appointment: visit({}) })).toEqual([
    { path: 'users/tek/isler/i1', delete: true },
    { path: 'users/tek/randevular/r1', delete: true },
    { path: 'users/tek/stok/filtre', update: { miktar: plus(2), sonHareket } },
  ]);
  // The visit was deleted before.
  expect(jobDeletionWrites(repository, used, { appointment: null })).toHaveLength(2);

  expect(deleteJobQuestion(used)).toBe(
    'Kombi bakımı, 20 Aralık 2026. Formu, imzası ve ödemesi yok; randevusu da silinir. Stoktan düşülen malzeme geri eklenir.',
  );
  const cancels = (person: typeof owner, business = person) =>
    cancelJobQuestion(read({ formNo: 17, odenen: 400, malzemeler }), repositoryFor(person, business));
  expect(cancels(alone)).toBe(
    'Kombi bakımı, 20 Aralık 2026, form no 17. Alınan 400\u00a0₺ kasada kalır; müşteriye geri verirsen sonra "Parayı iade et" de. Ondan alınmadıysa ya da kaydı yeniden yazacaksan "Alınan ödemeler"den ödemeyi de iptal et. Stoktan düşülen malzeme geri eklenir; kullanıldıysa stok kartında miktarı düzelt.',
  );
  expect(cancels(member('mudur'), owner)).toContain(
    'geri verilecekse patron ya da muhasebe iade eder, bildirimlerinde görür. Stok değişmez.',
  );
  expect(cancelJobQuestion(read({ randevuId: 'r1' }), repositoryFor(owner))).toMatch(
    /Stok değişmez\. Randevusu bitmiş görünür; gidilecekse yeni randevu ver\.$/,
  );
});

test('the sheet says what is owed, promised and on paper', () => {
  const notes = (fields: Fields) => jobNotes(read(fields), now).map(({ text, tone }) => `${text} (${tone})`);
  expect(
    notes({ odenen: 400, odemeGunu: on('2026-12-28'), garantiAy: 1, formNo: 17, yapan: 'Hasan' }),
  ).toEqual([
    'Toplam 1.000\u00a0₺ (sonuk)',
    'Kalan 600\u00a0₺ (uyari)',
    'Ödeme 2 gün gecikti (uyari)',
    'Garanti bitişi 20.01.2027 (bilgi)',
    'Form no 17 (sonuk)',
    'Yapan: Hasan (sonuk)',
  ]);
  expect(notes({ odemeGunu: on('2026-12-31') })).toContain('Ödeme yarın (bilgi)');
  const cancelled = { iptal: true, iptalSebep: 'Çift kayıt', iptalEden: 'Ada', odenen: 400 };
  expect(notes({ ...cancelled, odemeGunu: on('2026-12-28') })).toEqual([
    'İptal edildi (uyari)',
    'Toplam 1.000\u00a0₺ (sonuk)',
    'Alınan 400\u00a0₺ (sonuk)',
  ]);
});

test('who can’t change a job reads why, or who can', () => {
  const rows: [Fields, typeof owner, string][] = [
    [
      { iptal: true, iptalSebep: 'Çift kayıt', iptalEden: 'Ada' },
      owner,
      'İptal: Çift kayıt · Ada. Kayıt saklanır; alacağa ve toplamlara girmez.',
    ],
    [{}, owner, ''],
    [{}, member('ofis'), ''],
    [{}, member('muhasebe'), 'Yanlış yazılan tutarı ofis ya da patron düzeltir.'],
    [{ cari: true }, member('muhasebe'), 'Yanlış yazılan borcu patron düzeltir.'],
    [{ cari: true }, member('mudur'), ''],
  ];
  for (const [fields, person, notice] of rows) {
    const one = read(fields);
    expect(lockedJobNotice(one, jobActionRights(one, person, owner))).toBe(notice);
  }
});

test('money is given back once, and only on a cancelled job', () => {
  const iadeler = [{ tutar: 300 }, { tutar: 200, iptal: true }];
  const rows: [Fields, number][] = [
    [{ odenen: 1000 }, 0],
    [{ odenen: 1000, iptal: true }, 1000],
    [{ odenen: 1000, iptal: true, iadeler, iadeEdilen: 300 }, 700],
    [{ odenen: 500, iptal: true, iadeEdilen: 500 }, 0],
  ];
  for (const [fields, refundable] of rows) expect(refundableOfJob(read(fields))).toBe(refundable);
});
