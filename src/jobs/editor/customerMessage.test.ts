import { expect, test } from 'vitest';
import {
  appointmentMessageText,
  appointmentReminderText,
  isMessageOutOfDate,
} from '#/jobs/editor/customerMessage';
import { customer } from '#/model/customer';
import { user } from '#/model/user';

const now = new Date('2027-02-28T12:00:00+03:00');
const start = new Date('2027-03-01T09:00:00+03:00');
const ece = customer.read('ece', { ad: 'ece öz' }, now);
const business = user.read('patron', { firmaAdi: 'Poyraz' }, now);
const hint = 'Bir değişiklik olursa bu numaradan bize ulaşabilirsiniz.';
const vocabulary = { workKinds: ['Bakım', 'Arıza'], maintenanceWorkKinds: [], isFromQuote: false };

test.each([
  [
    'a complaint in the customer’s words',
    { aciklama: 'Bakım, kombi bakımı, su kaçağı' },
    'için kombi bakımı randevunuz oluşturulmuştur. Konu: Su kaçağı.',
  ],
  [
    'the same on lines of their own',
    {
      aciklama: 'musluk su akıtıyor\nFiltre değişimi',
      vocabulary: { ...vocabulary, maintenanceWorkKinds: ['Filtre değişimi'] },
    },
    'için filtre değişimi randevunuz oluşturulmuştur. Konu: Musluk su akıtıyor.',
  ],
  [
    'a long complaint',
    { aciklama: 'Su akıtıyor\nKapıcıda anahtar var' },
    'için servis randevunuz oluşturulmuştur. Konu: Su akıtıyor\nKapıcıda anahtar var.',
  ],
  [
    'a question stays one',
    { aciklama: 'arıza, ses neden geliyor?' },
    'için arıza randevunuz oluşturulmuştur. Konu: Ses neden geliyor?',
  ],
  ['nothing said', { aciklama: '', isNew: false }, 'için servis randevunuz güncellenmiştir.'],
  [
    'the sale’s number says nothing to him',
    { aciklama: 'Teklif T-0007', vocabulary: { ...vocabulary, isFromQuote: true } },
    'için servis randevunuz oluşturulmuştur.',
  ],
  [
    'what he has bought',
    { aciklama: 'VRF montajı, boru, Bakım', vocabulary: { ...vocabulary, isFromQuote: true } },
    'için bakım, VRF montajı ve boru randevunuz oluşturulmuştur.',
  ],
  ['a meeting', { tur: 'gorusme' as const, aciklama: 'klima' }, 'için görüşmemizi planladık (klima).'],
])('%s', (_, visit, expected) => {
  const text = appointmentMessageText({
    tur: 'is',
    start,
    isNew: true,
    customer: ece,
    business,
    vocabulary,
    ...visit,
  });
  expect(text).toBe(
    `Sayın Ece ÖZ,\n1 Mart Pazartesi saat 09:00 ${expected} ${hint}\n\nSaygılarımızla,\nPoyraz`,
  );
});

test.each([
  ['the time it was written for', '…', start, false],
  ['both named by hand', '1 Mart 09:00', now, false],
  ['another day that ends alike', '21 Mart 09:00', now, true],
  ['the old hour', '1 Mart 10:00', now, true],
])('a message changed by hand: %s', (_, text, writtenFor, expected) => {
  expect(isMessageOutOfDate({ text, writtenFor }, start)).toBe(expected);
});

test('the reminder says "yarın" when it is tomorrow', () => {
  expect(appointmentReminderText(ece, business, start, now)).toContain(
    ',\nYarın saat 09:00 için randevunuzu',
  );
});
