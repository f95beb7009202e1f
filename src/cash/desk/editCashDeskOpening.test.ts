import { beforeEach, expect, test, vi } from 'vitest';
import type { askAmount } from '#/cash/askAmount';
import { countCashDesk } from '#/cash/desk/editCashDeskOpening';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { momentAt } from '#/kit/text/calendar';
import { alone, member, owner, plain } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import { serverTime, type Write } from '#/model/writes';

type Question = Parameters<typeof askAmount>[0];
const phone = vi.hoisted(() => ({
  answers: [] as (() => number | undefined)[],
  read: [] as string[],
  written: [] as unknown[],
  isOnLine: true,
}));
vi.mock('#/cash/askAmount', () => ({
  askAmount: async ({ lead }: Question) => {
    phone.read.push(lead ?? '');
    return phone.answers.shift()?.();
  },
}));
vi.mock('#/data/pendingWrites', () => ({
  trackPendingWrite: (writes: Write[]) => phone.written.push(writes),
}));
vi.mock('#/data/query', () => ({
  countOf: async () => {
    if (!phone.isOnLine) throw new Error('offline');
  },
}));
vi.mock('#/kit/dialogs/whileBusy', () => ({ whileBusy: (_: string, work: unknown) => work }));
vi.mock('#/kit/dialogs/showSnackMessage', () => ({
  showSnackMessage: (text: string) => phone.read.push(text),
}));
beforeEach(() => Object.assign(phone, { read: [], written: [], isOnLine: true }));

const accountant = repositoryFor(member('muhasebe'), owner);
let expected: number;
const lastCount = momentAt(2026, 12, 1);
const desk = () => ({ expected, lastCount, since: lastCount, latest: ['bugun'] });

/** While it is counted the desk comes to hold this much; then the person says so much. */
const afterwards = (holds: number, says: number) => () => {
  expected = holds;
  return says;
};

async function count(answers: (() => number | undefined)[], by = accountant) {
  expected = 10_000;
  phone.answers = answers;
  await countCashDesk(by, desk);
  return phone.read.map(plain);
}

test('money that comes in while the desk is counted is not missing', async () => {
  expect(await count([afterwards(10_500, 10_000), afterwards(10_500, 10_400)])).toEqual([
    'Hesaba göre elinde ve hesabında olması gereken: 10.000 ₺',
    'Sen sayarken kasa 500 ₺ değişti: şimdi elinde ve hesabında 10.500 ₺ olmalı. Yeniden say.',
    "Sayım kaydedildi. Fark (100 ₺ eksik) Kasa'ya yazıldı.",
  ]);
  expect(phone.written).toMatchObject([
    [
      { set: { gider: true, tutar: 100 } },
      { set: { tutar: 10_400, tarih: serverTime, sayilanlar: ['bugun'] } },
    ],
  ]);
});

test('who has counted the new money too isn’t asked again', async () => {
  expect((await count([afterwards(10_500, 10_500)])).slice(1)).toEqual(['Kasa tutuyor; sayım kaydedildi.']);
  expect(phone.written).toMatchObject([[{ set: { tutar: 10_500, beklenen: 10_500 } }]]);
});

test('off line only who works alone knows what should lie there', async () => {
  phone.isOnLine = false;
  const withTeam = readUserProfile('patron', { isletme: true, ekip: { uye: { ad: 'Su' } } });
  const unknown = 'Bağlantı yok: kasada ne kadar olması gerektiği bilinmiyor, fark yazılmaz.';
  for (const [by, first] of [
    [accountant, 'Kasa, bağlantı gelince sayılır: içinde ne kadar olması gerektiği şu an bilinmiyor.'],
    [repositoryFor(withTeam), unknown],
    [repositoryFor(alone), 'Hesaba göre elinde ve hesabında olması gereken: 10.000 ₺'],
  ] as const) {
    phone.read = [];
    expect((await count([afterwards(10_000, 10_500)], by))[0]).toBe(first);
  }
  expect(phone.written).toMatchObject([
    [{ set: { tutar: 10_500, tarih: expect.any(Date) } }],
    [{ set: { gider: false, tutar: 500 } }, { set: { tutar: 10_500, beklenen: 10_000 } }],
  ]);
});
