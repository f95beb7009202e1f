import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { now, stored } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { needsApproverDecision } from '#/quotes/approval/approvalRules';
import { closingLabel, quoteSteps } from '#/quotes/page/quoteSteps';
import { quoteSendKind } from '#/quotes/send/sendRules';

const staff = (id: string, ...departmanlar: string[]) =>
  user.read(id, { rol: 'calisan', isletmeUid: 'patron', departmanlar }, now);
const ekip = { burak: { ad: 'Burak Tan', departmanlar: ['satis'], randevuVerir: true } };
const business = user.read('patron', { isletme: true, ekip }, now);
const single = user.read('tek', {}, now);
const representative = user.read('temsilci', { rol: 'temsilci' }, now);
const people = {
  owner: business,
  manager: staff('selim', 'mudur'),
  seller: staff('burak', 'satis'),
  accountant: staff('hulya', 'muhasebe'),
};

const offer = (fields: Fields) =>
  quote.read(
    'q',
    { no: 42, hazirlayanUid: 'burak', iscilik: 1000, tarih: stored('2026-12-29T09:00:00Z'), ...fields },
    now,
  );

/** Buttons with their labels, sentences by their beginning. */
function stepsOf(fields: Fields, person: keyof typeof people | 'single' | 'representative') {
  const own = { single, representative };
  const account = person in own ? own[person as keyof typeof own] : business;
  const viewer = {
    person: person in people ? people[person as keyof typeof people] : account,
    business: account,
  };
  const steps = quoteSteps(offer(fields), {
    ...viewer,
    now,
    customerIsKnown: true,
    stages: { done: 2, all: 7 },
  });
  const shown = steps.map((step) =>
    typeof step === 'string'
      ? `"${step.slice(0, 20)}"`
      : step.map(({ label, disabled }) => (disabled ? `(${label})` : label)).join(' | '),
  );
  return [quoteSendKind(offer(fields), viewer), ...shown];
}

const revise = 'Revize et · düzeltip yeniden gönder';
const sale = 'Olmadı | Oldu · satış';
const counter = { tur: 'perakende', onay: 'sinirAlti' };

test.each<[string, Fields, Parameters<typeof stepsOf>[1], string[]]>([
  ['its preparer waits', { onay: 'bekliyor' }, 'seller', ['yok', '(Onay bekleniyor)']],
  [
    'who only collects money waits too',
    { onay: 'bekliyor' },
    'accountant',
    ['yok', '"Teklif onay bekliyor"'],
  ],
  [
    'sent back to its preparer',
    { onay: 'reddedildi' },
    'seller',
    ['yok', 'Revize et · yeniden onaya gönder'],
  ],
  [
    'sent back, seen by a manager',
    { onay: 'reddedildi' },
    'manager',
    ['yok', '"Satışçı revize edip "', 'İptal et · işlemi kapat'],
  ],
  ['never asked for', { onay: '' }, 'seller', ['yok', 'Onaya gönder']],
  ['approved, not sent', { onay: 'onaylandi' }, 'seller', ['teklif', '"Önce teklifi müşteri"']],
  [
    'sent',
    { onay: 'onaylandi', durum: 'gonderildi' },
    'seller',
    ['teklif', revise, 'Müşteriye sonucu sor', sale],
  ],
  [
    'answered by its customer',
    { onay: 'onaylandi', durum: 'gonderildi', musteriCevap: 'ret' },
    'seller',
    ['teklif', revise, 'Müşteriyi ara | 3 gün sonra sor', sale],
  ],
  ['sent, for the accountant', { onay: 'onaylandi', durum: 'gonderildi' }, 'accountant', ['belge']],
  ['lost', { onay: 'onaylandi', durum: 'ret' }, 'seller', ['teklif', revise, 'Reddi geri al']],
  [
    'sold',
    { onay: 'onaylandi', durum: 'kabul', odenen: 300 },
    'seller',
    ['teklif', 'İş aşamaları · 2/7', 'Satış oldu · randevu ver', 'Ödeme al · kalan 700\u00a0₺'],
  ],
  [
    'sold and paid, for the owner',
    { onay: 'onaylandi', durum: 'kabul', odenen: 1000, randevuId: 'r' },
    'owner',
    ['teklif', 'İş aşamaları · 2/7 | Kapanış · fatura yok', 'Randevuya çevrildi · aç'],
  ],
  ['cancelled', { durum: 'iptal' }, 'owner', ['yok']],
  [
    'replaced by nothing that can be found',
    { durum: 'revize' },
    'owner',
    ['yok', '(Revize edildi · yeni sürümü aç)'],
  ],
  ['goods over the counter', counter, 'seller', ['yok', '"Perakende satış: iş "', 'Satış oldu · ödeme al']],
  [
    '… sold, not all paid',
    { ...counter, durum: 'kabul' },
    'seller',
    ['yazdir', '"Perakende satış · de"', 'Ödeme al · kalan 1.000\u00a0₺'],
  ],
  [
    '… paid',
    { ...counter, durum: 'kabul', odenen: 1000, teslim: 'tamam' },
    'seller',
    ['satisBelgesi', '"Perakende satış · de"', '"Satış artık düzenlen"'],
  ],
  [
    '… for who may cancel it',
    { ...counter, durum: 'kabul', odenen: 1000, teslim: 'tamam' },
    'manager',
    ['satisBelgesi', 'Kapanış · fatura yok', '"Perakende satış · de"', '"Ödemesi alınan satış"'],
  ],
  [
    '… with the VAT of its invoice',
    { ...counter, durum: 'kabul', faturaNo: 'A1', faturaKdv: 200 },
    'manager',
    [
      'yazdir',
      'Kapanış · fatura A1',
      '"Perakende satış · de"',
      '"Faturası kesilen sat"',
      'Ödeme al · KDV dahil kalan 1.200\u00a0₺',
    ],
  ],
  [
    'without a number yet',
    { no: 0, onay: 'onaylandi' },
    'seller',
    ['numaraBekliyor', '"Önce teklifi müşteri"'],
  ],
  [
    'one man alone',
    { durum: 'gonderildi' },
    'single',
    ['teklif', revise, 'Müşteriye sonucu sor', 'Reddedildi | Kabul · randevu ver'],
  ],
  [
    'a representative',
    { durum: 'gonderildi' },
    'representative',
    ['teklif', revise, 'Müşteriye sonucu sor', sale],
  ],
])('%s', (_, fields, person, expected) => {
  expect(stepsOf(fields, person)).toEqual(expected);
});

test.each<[string, string, Fields | undefined, keyof typeof people, string | undefined]>([
  ['no contract text', '', undefined, 'seller', undefined],
  ['to be signed', 'Madde 1', undefined, 'seller', 'Sözleşmeyi imzalat'],
  ['… by somebody else', 'Madde 1', undefined, 'accountant', undefined],
  ['signed by the customer', '', {}, 'seller', 'Sözleşmeyi imzala · firma imzası eksik'],
  ['… as the accountant sees it', '', {}, 'accountant', 'Sözleşme · firma imzası bekleniyor'],
  ['signed by both', '', { satisciImza: 'x' }, 'accountant', 'Sözleşme imzalı (5 Mart) · PDF gönder'],
])('the contract of a sale: %s', (_, sozlesmeMetni, signature, person, expected) => {
  const sozlesme = signature && { tarih: stored('2026-03-05T09:00:00Z'), ...signature };
  const steps = quoteSteps(offer({ durum: 'kabul', onay: 'onaylandi', sozlesme }), {
    person: people[person],
    business: { ...business, sozlesmeMetni },
    now,
    customerIsKnown: true,
    stages: { done: 0, all: 7 },
  });
  const labels = steps.flatMap((step) => (typeof step === 'string' ? [] : step.map(({ label }) => label)));
  expect(labels.find((label) => label.startsWith('Sözleşme'))).toBe(expected);
});

test('a waiting quote is decided by the owner or a manager who did not write it', () => {
  const waiting = offer({ onay: 'bekliyor' });
  const deciding = Object.entries(people).filter(([, person]) =>
    needsApproverDecision(waiting, { person, business }),
  );
  expect(deciding.map(([name]) => name)).toEqual(['owner', 'manager']);
  const own = offer({ onay: 'bekliyor', hazirlayanUid: 'selim' });
  expect(needsApproverDecision(own, { person: people.manager, business })).toBe(false);
});

test('the closing says what is late', () => {
  const sold = { durum: 'kabul', farkTutar: 250, asamalar: { kontrol: stored('2026-12-20T09:00:00Z') } };
  expect(closingLabel(offer(sold), now)).toBe('Kapanış · satışçıya 250\u00a0₺ · fatura süresi geçti');
  expect(closingLabel(offer({ ...sold, faturaNo: ' 12 ' }), now)).toBe(
    'Kapanış · satışçıya 250\u00a0₺ · fatura 12',
  );
});
