import { isPurchaseOrderOpen, type PurchaseRecord } from '#/model/purchase';
import type { PurchasingRights } from '#/purchasing/usePurchasingRights';

/** What can be done with a purchase; "bekle" tells who has to act instead. */
export type PurchaseStep =
  'onayla' | 'reddet' | 'siparis' | 'kabul' | 'pdf' | 'kapat' | 'iptal' | { bekle: string };

interface Person {
  uid: string;
  isOwner: boolean;
  rights: PurchasingRights;
}

/** In the order in which they stand on the page. */
export function purchaseSteps(purchase: PurchaseRecord, { uid, isOwner, rights }: Person): PurchaseStep[] {
  const { durum, isteyenUid, faturaId } = purchase;
  const isOwn = isteyenUid === uid;
  const steps: PurchaseStep[] = [];
  if (durum === 'onayda') {
    if (rights.isManager && (isOwner || !isOwn)) steps.push('onayla', 'reddet');
    else steps.push({ bekle: `${isOwn ? 'Talebin onay' : 'Onay'} bekliyor (patron ya da müdür).` });
  }
  if (durum === 'onaylandi')
    steps.push(rights.seesAccounts ? 'siparis' : { bekle: 'Siparişi muhasebe verecek.' });
  if (isPurchaseOrderOpen(purchase)) {
    if (rights.receivesGoods) steps.push('kabul');
    if (rights.receivesGoods || rights.seesAccounts) steps.push('pdf');
  }
  // With its invoice there is a debt: what doesn't come has to be told there.
  const isBilled = durum === 'siparis' && faturaId !== '';
  if (durum === 'kismen' || isBilled)
    steps.push(
      rights.seesAccounts ? 'kapat' : { bekle: 'Gelmeyecekse siparişi muhasebe ya da patron kapatır.' },
    );
  const canBeCancelled = durum === 'onayda' || durum === 'onaylandi' || (durum === 'siparis' && !isBilled);
  if (canBeCancelled && (isOwner || rights.seesAccounts || isOwn)) steps.push('iptal');
  return steps;
}
