import { expect, test } from 'vitest';
import {
  assignedLater,
  customerHandOverWrites,
  handOverCandidates,
  handOverSummaryText,
  handOverWrites,
  signInClosedText,
} from '#/account/team/handOver';
import { teamEntries } from '#/account/team/teamMembers';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import { toBeginAnew } from '#/model/appointmentSteps';
import { materialRequest } from '#/model/materialRequest';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-30T09:00:00Z');
const job = (durum: string, more = {}) => appointment.read('r1', { durum, zaman: now, ...more }, now);
const jobs = (...states: string[]): AppointmentRecord[] => states.map((durum) => job(durum));
const ayse = { uid: 'ayse', name: 'Ayşe Nur Kaya' };

test('colleagues who do the same work can take over, by name', () => {
  const business = readUserProfile('patron', {
    ekip: {
      ali: { ad: 'Ali', departmanlar: ['usta'] },
      veli: { ad: 'Veli', departmanlar: ['usta'] },
      adsiz: { departmanlar: ['depo', 'usta'] },
      ofis: { ad: 'Cem', departmanlar: ['ofis'] },
      giden: { ad: 'Sedat', departmanlar: ['usta'], durdu: true },
    },
  });
  const candidates = (uid: string, departmanlar: string[] = []) =>
    handOverCandidates(teamEntries(business), readUserProfile(uid, { departmanlar })).map(({ name }) => name);
  expect(candidates('ali')).toEqual(['Çalışan', 'Veli']);
  expect(candidates('ofis')).toEqual([]);
  // Taken out of the team, and nobody knows what he did.
  expect(candidates('eski')).toEqual(['Ali', 'Cem', 'Çalışan', 'Veli']);
});

test.each([
  [[], ayse, ''],
  [['bekliyor'], assignedLater, 'İş atanmamış işlere düşer; sonra birine verirsin.'],
  [['bekliyor', 'bekliyor'], ayse, "İkisi de Ayşe'nin listesine geçer."],
  [['bekliyor', 'basladi'], ayse, "Başlanmış iş dahil ikisi de Ayşe'nin listesine geçer."],
  [['yolda'], ayse, "Yoldaki iş Ayşe'nin listesine geçer."],
  [Array(12).fill('bekliyor'), assignedLater, '12 işin hepsi atanmamış işlere düşer; sonra birine verirsin.'],
])('%j go to %j: %s', (states, to, text) => {
  expect(handOverSummaryText(jobs(...states), to)).toBe(text);
});

test('afterwards the owner reads where they went', () => {
  expect(signInClosedText(0, ayse)).toBe('Giriş kapatıldı.');
  expect(signInClosedText(8, assignedLater)).toBe('Giriş kapatıldı; 8 iş atanmamış işlere düştü.');
  expect(signInClosedText(2, ayse)).toBe("Giriş kapatıldı; 2 iş Ayşe'nin listesine geçti.");
});

test('a job goes with the material that the depot still has', () => {
  const repository = { path: (collection: string, id?: string) => `${collection}/${id}` };
  const request = (id: string, fields: Fields) => materialRequest.read(id, fields, now);
  const open = [
    request('acik', { tur: 'liste', randevuId: 'r1' }),
    request('ek', { tur: 'ek', randevuId: 'r1' }),
    request('iade', { tur: 'iade', randevuId: 'r1' }),
    request('baska', { tur: 'ek', randevuId: 'r2' }),
  ];
  const write = (one: AppointmentRecord, to = ayse as Parameters<typeof handOverWrites>[2]) =>
    handOverWrites(repository, one, to, open);
  const waits = { durum: 'bekliyor', yolaCikis: null, baslama: null };
  expect(write(job('basladi', { malzemeTalepId: 'acik' }))).toEqual([
    {
      path: 'randevular/r1',
      update: { atananUid: 'ayse', atananAd: 'Ayşe Nur Kaya', ...toBeginAnew },
    },
    { path: 'malzemeTalepleri/acik', update: { ustaUid: 'ayse', ustaAd: 'Ayşe Nur Kaya' } },
    { path: 'malzemeTalepleri/ek', update: { ustaUid: 'ayse', ustaAd: 'Ayşe Nur Kaya' } },
  ]);
  expect(write(job('bekliyor', { malzemeTalepId: 'teslim' }), assignedLater)).toEqual([
    {
      path: 'randevular/r1',
      update: { atananUid: null, atananAd: '', ...waits },
    },
    { path: 'malzemeTalepleri/ek', update: { ustaUid: '', ustaAd: '' } },
  ]);
});

test('a seller who takes a meeting over gets its customer, for she sees no others', () => {
  const repository = { path: (collection: string, id?: string) => `${collection}/${id}` };
  const ekip = { ayse: { departmanlar: ['satis'] }, cem: { departmanlar: ['ofis'] } };
  const team = readUserProfile('patron', { isletme: true, ekip });
  const meeting = { tur: 'gorusme', musteriId: 'ece' };
  const open = [
    job('bekliyor', meeting),
    job('basladi', { ...meeting, atananUid: 'emre', satisciUid: 'emre' }),
    job('bekliyor', { musteriId: 'can' }),
    job('bekliyor', { ...meeting, musteriId: 'cem', atananUid: 'emre', satisciUid: 'burak' }),
  ];
  const given = (uid: string | null) => customerHandOverWrites(repository, team, open, { uid, name: '' });
  expect(given('ayse')).toEqual([{ path: 'musteriler/ece', update: { satisciUid: 'ayse' } }]);
  expect([given('cem'), given(null)]).toEqual([[], []]);
  // What was held isn't to be held again.
  const [write] = handOverWrites(repository, open[1]!, ayse, []);
  expect(write).toMatchObject({ update: { atananUid: 'ayse' } });
  expect(write).not.toHaveProperty('update.durum');
});
