import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import type { LabourLine } from '#/model/labourLine';
import type { LineItem } from '#/model/lineItem';
import {
  approvalHint,
  canApproveDiscount,
  goodsLineRemark,
  hasValidOffPremisesPermit,
  isUnderApprovalThreshold,
  labourHasManualPrice,
  labourLineRemark,
  type QuoteUnderEdit,
  quoteContentSummary,
  quoteNeedsApproval,
  saveQuoteLabel,
} from '#/model/quoteApproval';
import { linesCostWithStock, quoteFigures, quoteLineUnitCost } from '#/model/quoteFigures';
import { stockCard } from '#/model/stockCard';
import { readUserProfile } from '#/model/user';

const business = readUserProfile('b', { isletme: true, onayEsigi: 5000, mudurIndirimSiniri: 20 });
const employee = (uid: string, duty: string) =>
  readUserProfile(uid, { rol: 'calisan', departmanlar: [duty] });
const seller = employee('s', 'satis');
const manager = employee('m', 'mudur');

const montaj = { id: 'k1', ad: 'Montaj', birim: 'iş', fiyat: 1000 };
const labour = (birimFiyat: number, kalemId = 'k1', adet = 1): LabourLine => ({
  kalemId,
  ad: 'Montaj',
  birim: 'iş',
  adet,
  birimFiyat,
});

const stockCards = [
  { id: 'kombi', satisFiyati: 61_900 },
  { id: 'conta', satisFiyati: 0 },
];
const goods = (birimFiyat: number, stokId: string | null = 'kombi') => ({
  stokId,
  ad: 'Kombi',
  miktar: 1,
  birim: 'adet',
  birimFiyat,
  birimMaliyet: 0,
});

/** A seller's new quote for one "Montaj" at the price of the list, changed as told. */
function edit({
  lines = [labour(1000)],
  malzemeler = [],
  indirim = 0,
  ...changes
}: Partial<QuoteUnderEdit> & {
  lines?: LabourLine[];
  malzemeler?: LineItem[];
  indirim?: number;
}): QuoteUnderEdit {
  return {
    draft: { malzemeler, iscilikKalemleri: lines, iscilik: 0, indirim },
    stockCards,
    person: seller,
    business,
    labourList: [montaj],
    opened: null,
    isRevision: false,
    ...changes,
  };
}

test('who saves which quote without asking', () => {
  const ofSeller = { hazirlayanUid: 's', onaylayanUid: '' };
  const approved = { hazirlayanUid: 's', onaylayanUid: 'b' };
  const big = [labour(1000, 'k1', 5)];
  const rows: [string, QuoteUnderEdit, boolean][] = [
    ['small, at list price', edit({}), false],
    ['exactly the threshold', edit({ lines: big }), true],
    ['any discount', edit({ indirim: 1 }), true],
    ['a price typed by hand', edit({ lines: [labour(900)] }), true],
    ['a boiler that has lost a digit', edit({ malzemeler: [goods(3900)] }), true],
    ['a boiler given away', edit({ malzemeler: [goods(0)] }), true],
    ['goods that nobody has priced', edit({ malzemeler: [goods(900, 'conta'), goods(900, null)] }), false],
    ['approved before, edited again', edit({ opened: approved }), true],
    ['approved before, as a revision', edit({ opened: approved, isRevision: true }), false],
    ['the owner', edit({ person: business, lines: big, indirim: 4000 }), false],
    ["a manager's own", edit({ person: manager, lines: big }), true],
    ["a manager on another's", edit({ person: manager, lines: big, opened: ofSeller, indirim: 1000 }), false],
    [
      'a manager beyond his limit',
      edit({ person: manager, lines: big, opened: ofSeller, indirim: 1001 }),
      true,
    ],
    ['an account without a team', edit({ business: readUserProfile('b', {}), indirim: 9 }), false],
    ['no threshold set', edit({ business: readUserProfile('b', { isletme: true }) }), true],
  ];
  for (const [what, quote, needed] of rows) expect(quoteNeedsApproval(quote), what).toBe(needed);
  expect(isUnderApprovalThreshold(edit({}))).toBe(true);
});

test("a discount of exactly the manager's limit passes", () => {
  expect(canApproveDiscount(manager, business, { discount: 200, subtotal: 1000 })).toBe(true);
  expect(canApproveDiscount(manager, business, { discount: 201, subtotal: 1000 })).toBe(false);
  expect(canApproveDiscount(business, business, { discount: 1000, subtotal: 1000 })).toBe(true);
});

test('labour off the list is remarked, and never without a list', () => {
  const noList = edit({ labourList: [{ ...montaj, fiyat: 0 }], lines: [labour(5, '')] });
  expect(labourHasManualPrice(noList)).toBe(false);
  expect(labourLineRemark(labour(5, ''), noList)).toBeNull();
  expect(labourLineRemark(labour(1000), edit({}))).toBeNull();
  expect(labourLineRemark(labour(900), edit({}))).toBe('listedeki fiyatla tutmuyor, onaya gider');
  expect(labourLineRemark(labour(900, ''), edit({ person: business }))).toBe('elle yazıldı');
});

test('goods below their price today are remarked with it', () => {
  const remark = 'güncel fiyatı 61.900\u00a0₺';
  expect(goodsLineRemark(goods(61_899), edit({}))).toBe(`${remark}, onaya gider`);
  expect(goodsLineRemark(goods(61_899), edit({ person: business }))).toBe(remark);
  const alone = readUserProfile('b', {});
  expect(goodsLineRemark(goods(61_899), edit({ person: alone, business: alone }))).toBe(remark);
  expect(goodsLineRemark(goods(61_900), edit({}))).toBeNull();
});

test('the editor says why, and what the button will do', () => {
  expect(approvalHint(edit({ indirim: 250 }))).toBe(
    'İndirim %25, müdürün sınırının üstünde: teklif kaydedilince patron onayına gider.' +
      ' Onaylanmadan müşteriye gönderilemez.' +
      ' (Onay sınırı 5.000\u00a0₺; indirimli, ürünü güncel fiyatının altında' +
      ' ya da işçiliği elle yazılmış teklif her zaman onaya gider.)',
  );
  expect(approvalHint(edit({ malzemeler: [goods(3900)], labourList: [] }))).toBe(
    'Güncel fiyatının altında ürün var: teklif kaydedilince patron ya da müdür onayına gider.' +
      ' Onaylanmadan müşteriye gönderilemez.' +
      ' (Onay sınırı 5.000\u00a0₺; indirimli ya da ürünü güncel fiyatının altında olan teklif her zaman onaya gider.)',
  );
  expect(approvalHint(edit({}))).toBe(
    'Tutar onay sınırının (5.000\u00a0₺) altında; onay gerekmeden müşteriye gönderebilirsin.',
  );
  expect(approvalHint(edit({ person: business }))).toBeNull();
  expect(saveQuoteLabel(edit({ indirim: 1 }))).toBe('Kaydet ve onaya gönder');
  expect(saveQuoteLabel(edit({}))).toBe('Kaydet ve teklifi gör');
  expect(quoteContentSummary(150, true, 3)).toBe('3 kalem ve işçilik, 150\u00a0₺ indirim');
  expect(quoteContentSummary(0, false, 0)).toBeNull();
});

test('costs come from the line, the quote or the stock card, and only for who may see them', () => {
  const line = { stokId: 'k', ad: 'Vana', miktar: 1.5, birim: 'adet', birimFiyat: 333, birimMaliyet: 0 };
  // Sold out: the average is what others had cost.
  const stockCards = [stockCard.read('k', { ortalamaMaliyet: 5, alisFiyati: 7 }, new Date(0))];
  const ofQuote = {
    id: 't',
    toplam: 0,
    maliyetsiz: 0,
    kalemler: [{ stokId: 'k', ad: 'Vana', birimMaliyet: 9, miktar: 0 }],
  };
  const known = { seesCosts: true, business, stockCards };
  expect(quoteLineUnitCost({ ...line, birimMaliyet: 5 }, known)).toBe(5);
  expect(quoteLineUnitCost(line, { ...known, ofQuote })).toBe(9);
  expect(linesCostWithStock([line], known)).toBe(11);
  expect(quoteLineUnitCost(line, { ...known, seesCosts: false })).toBe(0);
  expect(quoteLineUnitCost(line, { ...known, business: readUserProfile('b', {}) })).toBe(0);

  const draft = { malzemeler: [line], iscilikKalemleri: [labour(100)], iscilik: 40, indirim: 600 };
  expect(quoteFigures(draft, true)).toEqual({ labour: 100, subtotal: 600, discount: 600, net: 0 });
  expect(quoteFigures(draft, false).subtotal).toBe(540);
});

test('the permit for sales at home holds on its last day', () => {
  const holder = (bitis: Date | null) =>
    readUserProfile('b', { belgeOzeti: [{ tur: 'iydks', bitis: bitis && { toDate: () => bitis } }] });
  const today = momentAt(2026, 12, 30, 18);
  expect(hasValidOffPremisesPermit(holder(momentAt(2026, 12, 30)), today)).toBe(true);
  expect(hasValidOffPremisesPermit(holder(momentAt(2026, 12, 29)), today)).toBe(false);
  expect(hasValidOffPremisesPermit(holder(null), today)).toBe(true);
  expect(hasValidOffPremisesPermit(business, today)).toBe(false);
});
