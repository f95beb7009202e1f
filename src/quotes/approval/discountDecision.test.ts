import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { user } from '#/model/user';
import { approvalFields } from '#/quotes/approval/approvalRules';
import { discountDecision } from '#/quotes/approval/discountDecision';

const now = new Date('2026-12-30T09:00:00Z');
const offer = quote.read('q', { iscilik: 1000, indirim: 300 }, now);
const owner = user.read('patron', { isletme: true, mudurIndirimSiniri: 20 }, now);
const manager = user.read('selim', { rol: 'calisan', departmanlar: ['mudur'] }, now);

test.each([
  [manager, 200, null, 800],
  [manager, 201, 'En çok %20 indirim onaylayabilirsin; fazlasını patron onaylar.', 799],
  [owner, 1000, null, 0],
  [owner, 1001, 'İndirim toplamdan büyük olamaz.', 0],
])('%#: a discount as large as the approver may give', (person, discount, problem, payable) => {
  expect(discountDecision(offer, discount, { person, business: owner })).toMatchObject({ problem, payable });
});

test('an approval sets the price anew, a refusal leaves it', () => {
  const by = { by: 'Selim', uid: 'selim' };
  expect(approvalFields(offer, { ...by, onay: 'onaylandi', discount: 150 }, now)).toEqual({
    onay: 'onaylandi',
    onayNotu: '',
    onaylayan: 'Selim',
    onaylayanUid: 'selim',
    onayTarihi: now,
    indirim: 150,
    toplam: 850,
  });
  expect(approvalFields(offer, { ...by, onay: 'reddedildi', note: ' Pahalı ' }, now)).toEqual({
    onay: 'reddedildi',
    onayNotu: 'Pahalı',
    onaylayan: 'Selim',
    onaylayanUid: 'selim',
    onayTarihi: now,
  });
});
