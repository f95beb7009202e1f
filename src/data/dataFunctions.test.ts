import { beforeEach, expect, test, vi } from 'vitest';
import { callFunction } from '#/data/cloudFunctions';
import {
  checkQuoteMarginRemote,
  fetchCustomersWithDeletedCards,
  registerProofPhotos,
  requestDocumentNumber,
} from '#/data/dataFunctions';
import { commitCounted, trackPendingWrite, waitForPendingWrites } from '#/data/pendingWrites';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { ensureServiceFormNumber } from '#/data/serviceFormNumber';
import { readUserProfile } from '#/model/user';

vi.mock('#/data/cloudFunctions', () => ({ callFunction: vi.fn() }));
vi.mock('#/data/pendingWrites', () => ({
  trackPendingWrite: vi.fn(),
  commitCounted: vi.fn(async () => {}),
  waitForPendingWrites: vi.fn(),
}));

const answers = (answer: object) => vi.mocked(callFunction).mockResolvedValueOnce(answer);
const asked = () => vi.mocked(callFunction).mock.calls.map(([name, request]) => [name, request]);
const written = () => vi.mocked(trackPendingWrite).mock.calls.flatMap(([writes]) => writes);
beforeEach(() => void vi.clearAllMocks());

const repositoryOf = (business: object) => {
  const owner = readUserProfile('b', { ...business });
  return repositoryFor(owner);
};
const team = repositoryOf({ isletme: true });

test('the server’s number is written by the phone unless the server has done it', async () => {
  const visit = { collection: 'randevular', id: 'r' } as const;
  answers({ no: 17, yazildi: true });
  expect(await requestDocumentNumber(team, 'form', visit)).toBe(17);
  answers({ no: 0 });
  expect(await requestDocumentNumber(team, 'form', visit)).toBeUndefined();
  expect(written()).toEqual([]);
  answers({ no: 18 });
  expect(await requestDocumentNumber(team, 'form', visit)).toBe(18);
  answers({ no: 5 });
  await requestDocumentNumber(team, 'teklif', { collection: 'teklifler', id: 't' });
  expect(written()).toEqual([
    { path: 'users/b/randevular/r', update: { formNo: 18 } },
    { path: 'users/b/teklifler/t', update: { no: 5 } },
  ]);
});

test('a job that the server doesn’t know yet gets its number once it has arrived', async () => {
  const unknown = Object.assign(new Error('Kayıt bulunamadı.'), { code: 'functions/not-found' });
  vi.mocked(callFunction).mockRejectedValueOnce(unknown);
  vi.mocked(waitForPendingWrites).mockImplementationOnce(async () => void answers({ no: 19, yazildi: true }));
  expect(await requestDocumentNumber(team, 'form', { collection: 'isler', id: 'j' })).toBe(19);
});

test('a document goes on without a number when nobody answers', async () => {
  vi.useFakeTimers();
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.mocked(callFunction).mockReturnValueOnce(new Promise(() => {}));
  const number = requestDocumentNumber(team, 'teslim');
  await vi.advanceTimersByTimeAsync(9000);
  expect(await number).toBeUndefined();
  expect(log.mock.calls[0]![0]).toBe('Belge numarası alınamadı: ');
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('who works alone numbers his forms on the phone, each once; a team asks the server', async () => {
  const alone = repositoryOf({ sonFormNo: 41 });
  const job = { id: 'j', formNo: null, iptal: null };
  expect(await ensureServiceFormNumber(alone, { ...job, formNo: 17 })).toBe(17);
  expect(await ensureServiceFormNumber(alone, { ...job, iptal: { sebep: '', eden: '', tarih: null } })).toBe(
    undefined,
  );
  expect(written()).toEqual([]);
  expect([await ensureServiceFormNumber(alone, job), await ensureServiceFormNumber(alone, job)]).toEqual([
    42, 43,
  ]);
  expect(written()).toEqual([42, 43].map((formNo) => ({ path: 'users/b/isler/j', update: { formNo } })));
  expect(vi.mocked(commitCounted).mock.calls.flatMap(([writes]) => writes)).toEqual(
    [42, 43].map((sonFormNo) => ({ path: 'users/b', update: { sonFormNo } })),
  );
  expect(callFunction).not.toHaveBeenCalled();
  answers({ no: 20, yazildi: true });
  expect(await ensureServiceFormNumber(team, job)).toBe(20);
});

test('photos are registered once; a margin is asked by quote or by its linked lines', async () => {
  expect(await registerProofPhotos('', ['a'])).toBe(0);
  expect(await registerProofPhotos('r', [''])).toBe(0);
  answers({ eklenen: 1 });
  expect(await registerProofPhotos('r', ['a', 'a', ''])).toBe(1);
  answers({ durum: 'marj', sinir: 20 });
  expect(await checkQuoteMarginRemote(90, { quoteId: 't' })).toEqual({ verdict: 'marj', limit: 20 });
  answers({});
  const lines = [
    { stokId: 's', miktar: 2, ad: 'Boru' },
    { stokId: null, miktar: 1, ad: 'El işi' },
  ];
  expect(await checkQuoteMarginRemote(90, { lines })).toEqual({ verdict: '', limit: 0 });
  expect(asked()).toEqual([
    ['kanitFotolari', { randevuId: 'r', yollar: ['a'] }],
    ['teklifMarji', { teklifId: 't', tutar: 90 }],
    ['teklifMarji', { kalemler: [{ stokId: 's', miktar: 2 }], tutar: 90 }],
  ]);
});

test('documents of deleted customers are read whatever the server sends', async () => {
  const document = { kol: 'isler', satirlar: [['Tutar', 5], ['yalnız']], kalemler: [{ tutar: 2.7 }, 1] };
  answers({ sinirli: true, gruplar: ['x', { anahtar: 'k', sonTarih: 1e99, belgeler: [document] }] });
  const { groups, limited } = await fetchCustomersWithDeletedCards('b');
  expect(limited).toBe(true);
  expect(groups).toEqual([
    {
      anahtar: 'k',
      ad: 'Adı yazılı olmayan müşteri',
      tel: '',
      sonTarih: null,
      belgeler: [
        expect.objectContaining({
          tur: 'Belge',
          satirlar: [['Tutar', '5']],
          kalemler: [{ ad: '', miktar: '', tutar: 2 }],
        }),
      ],
    },
  ]);
});
