import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { user } from '#/model/user';
import { quoteFollowUpMessage, quoteLinkMessage, quoteShareText } from '#/quotes/send/quoteMessages';

const now = new Date('2026-12-28T09:00:00Z');
const tarih = { toDate: () => now };
const offer = quote.read(
  'q',
  { no: 42, musteriAd: 'ece öz', iscilik: 38500, aciklama: 'Klima montajı', gecerlilikGun: 15, tarih },
  now,
);
const business = user.read('u', { firmaAdi: ' Poyraz Klima ' }, now);
const letter = { quote: offer, business, isCompany: false };
const link = 'https://ortafel.example/m/abc';

test('what a customer reads, word for word', () => {
  expect(quoteLinkMessage(letter, link)).toBe(
    `Sayın Ece ÖZ,
Poyraz Klima olarak T-0042 numaralı, 38.500\u00a0₺ tutarındaki "Klima montajı" teklifimiz hazır.
Teklifi buradan görüp onaylayabilirsiniz: ${link}
Teklif 12 Ocak 2027 tarihine kadar geçerlidir.

Saygılarımızla,
Poyraz Klima`,
  );
  expect(quoteShareText(letter, link)).toBe(
    `Sayın Ece ÖZ,
Poyraz Klima olarak T-0042 numaralı, 38.500\u00a0₺ tutarındaki "Klima montajı" teklifimiz ektedir. Teklif 12 Ocak 2027 tarihine kadar geçerlidir.
Teklifi buradan görüp onaylayabilirsiniz: ${link}

Saygılarımızla,
Poyraz Klima`,
  );
  expect(quoteFollowUpMessage(letter)).toBe(
    `Sayın Ece ÖZ,
28 Aralık 2026 tarihinde ilettiğimiz "Klima montajı" için 38.500\u00a0₺ tutarındaki T-0042 numaralı teklifimizle ilgili değerlendirmenizi öğrenebilir miyiz? Sorularınız olursa memnuniyetle yardımcı oluruz.

Saygılarımızla,
Poyraz Klima`,
  );
});

test('a firm without a name, a quote without words, a company, a sale over the counter', () => {
  const nameless = { ...letter, business: user.read('u', {}, now), isCompany: true };
  const plain = { ...nameless, quote: { ...offer, aciklama: '' } };
  expect(quoteShareText(plain)).toBe(
    'Sayın ece öz,\nT-0042 numaralı, 38.500\u00a0₺ tutarındaki fiyat teklifimiz ektedir. Teklif 12 Ocak 2027 tarihine kadar geçerlidir.\n\nSaygılarımızla.',
  );
  expect(quoteShareText({ ...nameless, quote: { ...offer, tur: 'perakende' } }, link)).toBe(
    'Sayın ece öz,\nT-0042 numaralı, 38.500\u00a0₺ tutarındaki satış belgemiz ektedir.\n\nSaygılarımızla.',
  );
});

test('a price to which VAT is added says so, whichever way it goes out', () => {
  const withoutVat = { ...letter, quote: { ...offer, fiyatKdv: 'haric' as const } };
  const texts = (one: typeof letter) => [
    quoteLinkMessage(one, link),
    quoteShareText(one, link),
    quoteFollowUpMessage(one),
  ];
  for (const text of texts(withoutVat)) expect(text).toContain('38.500\u00a0₺ + KDV tutarındaki');
  for (const text of texts(letter)) expect(text).not.toContain('KDV');
});
