import { expect, test } from 'vitest';
import { purchaseInvoice, type StockLineRecord } from '#/model/purchaseInvoice';
import { now } from '#/model/samples.test.support';
import { stockCard } from '#/model/stockCard';
import { supplier } from '#/model/supplier';
import type { Fields } from '#/model/writes';
import {
  findDuplicateInvoice,
  likelyWholesaler,
  matchesReadWholesaler,
} from '#/purchasing/invoices/earlierInvoice';
import {
  convertLineToCardUnit,
  lineUnitDiffersFromCard,
  linkLineToCard,
  matchStockCardForLine,
  withoutCodesOfAll,
} from '#/purchasing/invoices/matchInvoiceLine';

const card = (id: string, fields: Fields) => stockCard.read(id, fields, now);
const line = (fields: Fields): StockLineRecord =>
  purchaseInvoice.read('', { kalemler: [fields] }, now).kalemler[0]!;

test('a line finds its card by codes before names, and a shared code says nothing', () => {
  const cards = [
    card('vana', { ad: 'Küresel vana', kod: 'IK-1', tedarikciKodu: '007', tedarikciId: 'demir' }),
    card('boru', { ad: 'Bakır boru', tedarikciKodu: '007', tedarikciId: 'ak', barkod: '869' }),
    card('conta', { ad: 'Conta', kod: 'C-9' }),
    card('conta2', { ad: 'Conta büyük', kod: 'c-9' }),
  ];
  const cases: [expected: string | undefined, line: Fields, supplierId?: string][] = [
    ['vana', { ad: 'Başka ad', aliciKodu: ' ık-1 ' }],
    [undefined, { ad: 'Başka ad', aliciKodu: 'ik-1' }],
    ['boru', { ad: 'Conta', kod: '007' }, 'ak'],
    // Two wholesalers use the code: without knowing whose it is, the name decides.
    ['conta', { ad: 'CONTA', kod: '007' }],
    [undefined, { ad: 'Başka ad', aliciKodu: 'C-9' }],
    ['boru', { ad: 'Başka ad', kod: '869' }],
    ['boru', { ad: 'Conta', barkod: ' 869 ' }],
    [undefined, { ad: '' }],
  ];
  for (const [expected, fields, supplierId = ''] of cases) {
    const found = matchStockCardForLine(cards, line(fields), supplierId);
    expect(found?.id, JSON.stringify(fields)).toBe(expected);
  }
});

test('a code that isn’t the sender’s own needs a word that both names have', () => {
  const cards = [
    card('kombi', { ad: 'Kombi 24 kW', tedarikciKodu: '1042', tedarikciId: 'ada' }),
    card('vana', { ad: 'Küresel vana 1/2', kod: '77' }),
    card('klima', { ad: 'Klima', tedarikciKodu: '5', tedarikciId: 'ada' }),
    card('kablo', { ad: 'Kablo', tedarikciKodu: '5', tedarikciId: 'ak' }),
  ];
  const found = (ad: string, kod: string, supplierId = 'birlik') =>
    matchStockCardForLine(cards, line({ ad, kod }), supplierId)?.id;
  expect(found('SİGORTA 16A 24 KW', '1042')).toBeUndefined();
  expect(found('YOĞUŞMALI KOMBİ24KW', '1042')).toBe('kombi');
  expect(found('YOĞUŞMALI CİHAZ', '1042', 'ada')).toBe('kombi');
  expect([found('CONTA 1/2', '77'), found('VANA, PİRİNÇ', '77')]).toEqual([undefined, 'vana']);
  // Where two others use it, a third one means something else again.
  expect(found('KLİMA KUMANDASI', '5')).toBeUndefined();
});

test('a code that a sender writes beside all that he sells is none', () => {
  const codes = (...lines: Fields[]) =>
    withoutCodesOfAll(lines.map(line)).map(({ kod, aliciKodu, barkod }) => `${kod}${aliciKodu}${barkod}`);
  const lines = (key: string, code: string, ...names: string[]) => names.map((ad) => ({ ad, [key]: code }));
  expect(
    codes(...lines('kod', 'TICARI', 'Kombi 24 kW', 'Vana 1/2', 'Vana 3/4'), { ad: 'Boru', kod: 'B1' }),
  ).toEqual(['', '', '', 'B1']);
  expect(
    codes(...lines('aliciKodu', '0', 'Kombi', 'Bant'), ...lines('barkod', '869', 'Conta', 'Vida')),
  ).toEqual(['', '', '', '']);
  // The same goods twice, or some of them for nothing.
  expect(
    codes(...lines('kod', 'K1', 'Kombi', 'KOMBİ (BEDELSİZ)'), ...lines('kod', 'T1', 'T 20', 'T-20')),
  ).toEqual(['K1', 'K1', 'T1', 'T1']);
});

test('packages become pieces, and what they cost stays', () => {
  const screws = card('vida', { ad: 'Vida', birim: 'adet', paketMiktari: 12 });
  const packages = line({ ad: 'Vida', miktar: 2, birim: 'paket', birimFiyat: 50, tutar: 101, kod: 'V' });
  expect(linkLineToCard(packages, screws)).toMatchObject({
    stokId: 'vida',
    miktar: 24,
    birim: 'adet',
    birimFiyat: 4,
    tutar: 101,
    kod: 'V',
  });

  const boxes = linkLineToCard(line({ ad: 'Vida', miktar: 0.4, birim: 'koli', birimFiyat: 900 }), screws);
  expect(boxes).toMatchObject({ stokId: 'vida', miktar: 0.4, birim: 'koli' });
  expect(lineUnitDiffersFromCard(boxes, screws)).toBe(true);
  expect(convertLineToCardUnit(boxes, screws, 100)).toMatchObject({ miktar: 40, birimFiyat: 9, tutar: 360 });
  for (const factor of [0, -1, Number.NaN, Number.POSITIVE_INFINITY, 0.001]) {
    expect(convertLineToCardUnit(boxes, screws, factor), String(factor)).toBeUndefined();
  }
});

test('an invoice that is there already is recognised however its number and sender are written', () => {
  const suppliers = [supplier.read('demir', { ad: 'Demir Toptan Ltd.', vkn: '012' }, now)];
  const earlier = [{ faturaNo: 'GIB2026 42', tedarikciId: 'demir', tedarikciAd: 'Demir Toptan Ltd.' }].map(
    (fields) => purchaseInvoice.read('f', fields, now),
  );
  const isKnown = (number: string, sender: Partial<{ id: string; ad: string; vkn: string }>) =>
    findDuplicateInvoice(
      earlier,
      suppliers,
      { number, lines: [] },
      { id: '', ad: '', vkn: '', ...sender },
    ) !== undefined;

  expect(isKnown('gib202642', { id: 'demir' })).toBe(true);
  expect(isKnown('GİB 2026 42', { vkn: '012' })).toBe(true);
  expect(isKnown('GIB202642', { ad: 'DEMİR TOPTAN LTD' })).toBe(true);
  expect(isKnown('GIB2026-42', { id: 'demir' })).toBe(false);
  expect(isKnown('GIB202642', { id: 'ak', ad: 'Ak Klima', vkn: '013' })).toBe(false);
  expect(isKnown(' ', { id: 'demir' })).toBe(false);

  const [demir] = suppliers;
  expect(matchesReadWholesaler(demir!, 'Yeni unvan', '012')).toBe(true);
  expect(matchesReadWholesaler(demir!, 'DEMİR-TOPTAN LTD', '')).toBe(true);
  expect(matchesReadWholesaler({ ...demir!, ad: '-', vkn: '' }, '.', '')).toBe(false);
});

test('an electronic invoice is the same under another name of its sender, unless there are two', () => {
  const suppliers = [
    supplier.read('ege', { ad: 'Ege Soğutma' }, now),
    supplier.read('ak', { ad: 'Ak Klima', vkn: '013' }, now),
  ];
  const isKnown = (tedarikciId: string, faturaNo: string, vkn: string, tutar = 5000) => {
    const earlier = purchaseInvoice.read(
      'f',
      { faturaNo, tedarikciId, genelToplam: 6000, kalemler: [{}] },
      now,
    );
    const read = { number: faturaNo, lines: [line({ tutar, kdvOrani: 20 })] };
    return findDuplicateInvoice([earlier], suppliers, read, { id: '', ad: 'Yeni', vkn }) !== undefined;
  };
  const number = 'EGE2026000000077';
  expect(isKnown('ege', number, '012')).toBe(true);
  expect(isKnown('ak', number, '')).toBe(true);
  expect(isKnown('ege', number, '012', 5001)).toBe(true);
  expect(isKnown('ege', number, '012', 5010)).toBe(false);
  expect(isKnown('ak', number, '012')).toBe(false);
  expect(isKnown('ege', 'A-77', '012')).toBe(false);
});

test('a wholesaler is known by the short name that people gave him, if only one has it', () => {
  const likely = (name: string, ...suppliers: Fields[]) =>
    likelyWholesaler(
      suppliers.map((fields) => supplier.read(String(fields.ad), fields, now)),
      name,
    )?.id;
  const read = 'EGE SOĞUTMA SANAYİ VE TİCARET LTD. ŞTİ.';
  const ege = { ad: 'Ege Soğutma' };
  expect(likely(read, ege, { ad: 'Demir' }, { ad: '-' })).toBe('Ege Soğutma');
  expect(likely(read, ege, { ad: 'Ege' })).toBeUndefined();
  expect(likely(read, { ad: 'Ege Soğ' }, { ...ege, vkn: '012' })).toBeUndefined();
});
