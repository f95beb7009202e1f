/*
 * Runs purchaseSteps through a table of cases: the state, who looks at the purchase, who asked for
 * it, and the steps expected. The order within the steps counts too, as it is the order on the
 * page. Rights come from the real purchasingRights, so the cases cover the roles and the steps
 * together.
 */
import { expect, test } from 'vitest';
import { purchase } from '#/model/purchase';
import { purchasingRights } from '#/model/rights';
import { owner } from '#/model/samples.test.support';
import { user } from '#/model/user';
import { purchaseSteps } from '#/purchasing/orders/purchaseSteps';

const now = new Date();
const closes = 'Gelmeyecekse siparişi muhasebe ya da patron kapatır.';
const isOwn = 'Talebin onay bekliyor (patron ya da müdür).';

// The manager's two cases differ only in who asked: nobody but the owner approves a request of
// their own.
test.each([
  ['onayda', 'patron', 'patron', ['onayla', 'reddet', 'iptal']],
  ['onayda', 'mudur', 'depo', ['onayla', 'reddet', 'iptal']],
  ['onayda', 'mudur', 'mudur', [{ bekle: isOwn }, 'iptal']],
  ['onayda', 'depo', 'depo', [{ bekle: isOwn }, 'iptal']],
  ['onayda', 'depo', 'mudur', [{ bekle: 'Onay bekliyor (patron ya da müdür).' }]],
  ['onaylandi', 'muhasebe', 'depo', ['siparis', 'iptal']],
  ['onaylandi', 'depo', 'mudur', [{ bekle: 'Siparişi muhasebe verecek.' }]],
  ['siparis', 'depo', 'mudur', ['kabul', 'pdf']],
  ['siparis', 'muhasebe', 'mudur', ['pdf', 'iptal']],
  ['faturali', 'muhasebe', 'mudur', ['pdf', 'kapat']],
  ['faturali', 'depo', 'depo', ['kabul', 'pdf', { bekle: closes }]],
  ['kismen', 'mudur', 'depo', ['kabul', 'pdf', 'kapat']],
  ['kismen', 'depo', 'depo', ['kabul', 'pdf', { bekle: closes }]],
  ['tamam', 'patron', 'patron', []],
])('"%s" for %s, asked for by %s', (durum, uid, isteyenUid, steps) => {
  // The uid doubles as the person's department, so "depo" is an employee of that department; only
  // "patron" is the owner.
  const person = uid === 'patron' ? owner : user.read(uid, { rol: 'calisan', departmanlar: [uid] }, now);
  // "faturali" exists only in this table: an order in state siparis that has an invoice, which can
  // be closed but no longer cancelled.
  const state = durum === 'faturali' ? { durum: 'siparis', faturaId: 'f' } : { durum };
  const asked = purchase.read('p', { ...state, isteyenUid }, now);
  const rights = purchasingRights(person, owner);
  expect(purchaseSteps(asked, { uid, isOwner: uid === 'patron', rights })).toEqual(steps);
});
