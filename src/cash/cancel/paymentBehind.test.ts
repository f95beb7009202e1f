import { expect, test, vi } from 'vitest';
import { findPaymentBehind, mayTakeBack, paymentKindOf } from '#/cash/cancel/paymentBehind';
import { repositoryOf, write } from '#/data/query.test.support';
import { cashMovement } from '#/model/cashMovement';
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
    const entry = cashMovement.read('k', { gider: true, kaynak: 'personel', kaynakId }, new Date());
    const kind = paymentKindOf(entry)!;
    const path = await findPaymentBehind(repositoryOf(uid), entry, kind);
    return mayTakeBack(repositoryOf(uid), path!, kind);
  };
  expect(await may('hulya', 'usta')).toBe(true);
  expect(await may('hulya', 'hulya')).toBe(false);
  expect(await may('patron', 'hulya')).toBe(true);
});
