import { expect, test } from 'vitest';
import { customer } from '#/model/customer';
import { device } from '#/model/device';
import { quote } from '#/model/quote';
import { type UserRecord, user } from '#/model/user';
import { buildQuotePdf, type QuotePdfInput } from '#/quotes/pdf/buildQuotePdf';
import { mayPrintMakerSignature, quotePdfFileName, quoteSignatureLabels } from '#/quotes/pdf/quotePdfTexts';
import { readPages } from '#e2e/documents/readPages';

const now = new Date('2026-12-28T09:00:00Z');
const business = user.read('u', { firmaAdi: 'Poyraz Klima', firmaTel: '5321234567', fiyatKdv: 'haric' }, now);
const offer = (fields: object) =>
  quote.read('q', { no: 42, revizyon: 1, musteriAd: 'ece öz', gecerlilikGun: 15, ...fields }, now);
const printed = async (input: Partial<QuotePdfInput> & Pick<QuotePdfInput, 'quote'>) =>
  readPages(await buildQuotePdf({ business, ...input }));

test('the customer reads what he decides on: work, prices, discount and what remains to pay', async () => {
  const [lines] = await printed({
    quote: offer({
      aciklama: 'Klima montajı',
      malzemeler: [
        { ad: 'İnverter klima', miktar: 2, birimFiyat: 38500 },
        { ad: 'R32 gaz', miktar: 0.5, birim: 'kg', birimFiyat: 1201 },
      ],
      iscilikKalemleri: [
        { ad: 'Montaj', adet: 1, birimFiyat: 4000 },
        { ad: 'Kırım', adet: 2.5, birim: 'saat', birimFiyat: 600 },
      ],
      iscilik: 5500,
      indirim: 1500,
    }),
    customer: customer.read('m', { ad: 'ece öz', tel: '5331112233', adres: 'Moda 5' }, now),
  });
  expect(lines).toEqual(
    expect.arrayContaining([
      'No: T-0042-R1',
      'Geçerlilik: 12.01.2027',
      'Ece ÖZ',
      '0533 111 22 33',
      'Klima montajı',
      'İnverter klima | 2 adet | 38.500 TL | 77.000 TL',
      'R32 gaz | 500 gr | 1.201 TL/kg | 601 TL',
      'Montaj | 1 | 4.000 TL | 4.000 TL',
      'Kırım | 2,5 saat | 600 TL | 1.500 TL',
      'Ara toplam | 83.101 TL',
      'İndirim | -1.500 TL',
      'Toplam | 81.601 TL',
      'Fiyatlara KDV dahil değildir; KDV ayrıca eklenir.',
      'Bu teklif 12.01.2027 tarihine kadar geçerlidir.',
    ]),
  );
});

test('a counter sale is no offer: no work, no validity, no approval by link', async () => {
  const sale = offer({
    tur: 'perakende',
    aciklama: 'Gizli',
    malzemeler: [{ ad: 'Filtre', birimFiyat: 250 }],
    musteriOnay: { ad: 'Ece Öz', tarih: { toDate: () => now } },
  });
  const text = (await printed({ quote: sale })).flat().join('\n');
  expect(text).toContain('SATIŞ BELGESİ');
  expect(text).toContain('Toplam | 250 TL');
  expect(text).not.toMatch(/Geçerlilik|geçerlidir|Gizli|Bağlantıdan|İndirim|İşçilik/);
  expect(quotePdfFileName(sale)).toBe('satis-T-0042-R1.pdf');
});

test("a team's new version is signed only by who wrote it, and nobody reads that he is the owner", () => {
  const ekip = { burak: { ad: 'Burak Tan' } };
  const team = user.read(
    'patron',
    { isletme: true, firmaAdi: 'Poyraz', yetkiliAdi: 'Nermin Poyraz', ekip },
    now,
  );
  const unnamed = { ...team, yetkiliAdi: '' };
  const cases: [string, string, number, string, boolean, UserRecord?][] = [
    ['burak', 'Burak Tan', 1, 'Burak Tan', true],
    ['burak', 'Nermin Poyraz (patron)', 1, 'Nermin Poyraz', false],
    ['patron', 'Nermin Poyraz (patron)', 2, 'Nermin Poyraz', true],
    ['patron', 'Burak Tan', 1, 'Burak Tan', false],
    ['patron', 'Patron', 1, 'Poyraz', true, unnamed],
    // Before she named herself, and before she married.
    ['patron', 'Patron', 1, 'Nermin Poyraz', true],
    ['patron', 'Nermin Ak (patron)', 1, 'Nermin Ak', true],
    // Before she had a team.
    ['patron', 'Poyraz', 1, 'Poyraz', true],
    ['burak', 'Poyraz', 1, 'Poyraz', false],
    ['ayrilan', 'Ayşe Er', 0, 'Ayşe Er', true],
  ];
  for (const [hazirlayanUid, yapan, revizyon, printedName, isSigned, firm = team] of cases) {
    const one = offer({ hazirlayanUid, yapan, revizyon });
    expect(quoteSignatureLabels(one, firm)[1]).toBe(`Teklifi veren · ${printedName}`);
    expect(mayPrintMakerSignature(one, firm), `${yapan} for ${hazirlayanUid}`).toBe(isSigned);
  }
});

test('a signature stays under the device that it was given for', async () => {
  const corrected = device.read('d', { marka: 'Daikin', tur: 'klima' }, now);
  const textWith = async (fields: object) =>
    (await printed({ quote: offer({ cihazBaslik: 'Bosch kombi', ...fields }), device: corrected })).join();
  expect(await textWith({})).toContain('Daikin klima');
  const musteriOnay = { ad: 'Ece Öz', tarih: { toDate: () => now } };
  const approved = await textWith({ musteriOnay });
  expect(approved).toContain('Bosch kombi');
  // His name alone is no signature.
  expect(approved).toContain('Bağlantıdan onaylandı · 28.12.2026 12:00');
  expect(await textWith({ musteriOnay: { ...musteriOnay, imza: 'PNG' } })).toContain(
    'Bağlantıdan imzalandı ·',
  );
});

test('the total never stands without a line of the table, wherever the page ends', async () => {
  for (let lines = 18; lines <= 30; lines += 2) {
    const malzemeler = Array.from({ length: lines }, (_, index) => ({
      ad: `Kalem ${index + 1}`,
      birimFiyat: 10,
    }));
    const pages = await printed({ quote: offer({ malzemeler, indirim: 10 }) });
    const total = pages.find((page) => page.includes(`Toplam | ${lines * 10 - 10} TL`))!;
    expect(total).toContain(`Kalem ${lines} | 1 adet | 10 TL | 10 TL`);
    expect(total).toContain('Kalem | Miktar | Birim fiyat | Tutar');
    expect(pages[1]?.[0]).toBe('Poyraz Klima · Fiyat teklifi T-0042-R1 | Ece ÖZ');
    expect(pages[1]?.at(-1)).toBe('Bu belge fatura yerine geçmez. | Sayfa 2/2');
  }
});

test('a second page tells which quote it belongs to, however long the names are', async () => {
  const malzemeler = Array.from({ length: 30 }, () => ({ ad: 'Boru', birimFiyat: 10 }));
  const firmaAdi = 'Poyraz İklimlendirme Isıtma Soğutma Mühendislik Sanayi ve Ticaret Limited Şirketi';
  const musteriAd = 'Öğretmen Şükriye Gülçağ Işıklı Büyükkaraosmanoğlu';
  const [, second] = await printed({
    quote: offer({ malzemeler, musteriAd }),
    business: { ...business, firmaAdi },
  });
  expect(second![0]).toBe(
    'Poyraz İklimlendirme Isıtma Soğutma… · Fiyat teklifi T-0042-R1 | Öğretmen Şükriye Gülçağ Işıklı…',
  );
});

test('damaged pictures are left out, the document is made all the same', async () => {
  const cutOff = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk';
  for (const logo of [cutOff, 'GIF89a==', '%%%']) {
    const [lines] = await printed({
      quote: offer({}),
      business: { ...business, logo },
      makerSignature: logo,
    });
    expect(lines).toContain('PK');
    expect(lines).toContain('İşçilik | 0 TL');
  }
});
