import { expect, test, vi } from 'vitest';
import { hasPaymentBehind, mayTakeBack, paymentPageOf, staffPaymentOf } from '#/cash/cancel/paymentBehind';
import { repositoryOf, write } from '#/data/query.test.support';
import { cashMovement } from '#/model/cashMovement';
import type { Fields } from '#/model/writes';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';

vi.mock('#/data/query', () => import('#/data/query.test.support'));

test('who keeps the cash desk takes back what others were paid, not his own pay', async () => {
  const paid = (kisiUid: string) => ({ kisiUid, tur: 'odeme', tutar: 50, etki: -50, tarih: new Date() });
  write(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      team: [{ userName: 'hulya', name: 'Hülya Er', departments: ['muhasebe'] }],
      documents: { 'personelHareketleri/usta': paid('usta'), 'personelHareketleri/hulya': paid('hulya') },
    }).writes,
  );
  const may = async (uid: string, kaynakId: string) => {
    const payment = staffPaymentOf(cashMovement.read('k', { gider: true, kaynak: 'personel' }, new Date()))!;
    const repository = repositoryOf(uid);
    return mayTakeBack(repository, repository.path(payment.collection, kaynakId), payment);
  };
  expect(await may('hulya', 'usta')).toBe(true);
  expect(await may('hulya', 'hulya')).toBe(false);
  expect(await may('patron', 'hulya')).toBe(true);
});

test('an expense with a page of its own is cancelled there while its payment stands', async () => {
  const at = new Date('2026-03-05T10:00:00Z');
  const paid = { tur: 'odeme', tutar: 50, tarih: at };
  write(
    buildBusiness({
      owner: 'nermin',
      documents: {
        'tedarikciHareketleri/linked': { ...paid, kasaId: 'linked' },
        'tedarikciHareketleri/gone': { ...paid, kasaId: 'gone', iptal: true },
        'tedarikciHareketleri/former': { ...paid, tutar: 70 },
        'primOdemeleri/ece': { tutar: 50, kasaId: 'commission' },
      },
    }).writes,
  );
  const pageOf = async (id: string, stored: Fields) => {
    const entry = cashMovement.read(id, { gider: true, tutar: 50, tarih: at, ...stored }, at);
    const page = paymentPageOf(entry);
    return page && (await hasPaymentBehind(repositoryOf('nermin'), entry, page)) ? page.name : undefined;
  };
  const toWholesaler = { kategori: 'Toptancı ödemesi' };
  expect(await pageOf('linked', toWholesaler)).toBe('Toptancılar');
  expect(await pageOf('gone', toWholesaler)).toBeUndefined();
  expect(await pageOf('x', { ...toWholesaler, tutar: 70 })).toBe('Toptancılar');
  expect(await pageOf('commission', { kaynak: 'prim' })).toBe('Satışçı primi');
  expect(await pageOf('linked', { kategori: 'Kira' })).toBeUndefined();
});
