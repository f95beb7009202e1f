import { expect, test } from 'vitest';
import { device } from '#/model/device';
import { job } from '#/model/job';
import { maintenanceReminderText, paymentReminderText, warrantyReminderText } from '#/notify/reminderTexts';

const now = new Date('2026-12-30T09:00:00+03:00');
const reminder = { customer: { ad: 'ece öz', isletme: false }, business: { firmaAdi: 'Poyraz' } };
const frame = (text: string) => `Sayın Ece ÖZ,\n${text}\n\nSaygılarımızla,\nPoyraz`;

test.each([
  [
    '2025-12-30',
    'Kombi · Demirdöküm · 24 kW',
    'Kombi (Demirdöküm, 24 kW) cihazınıza ',
    'eriyor. Garanti bitmeden bir',
  ],
  ['2025-12-29', '', '', 'ermiştir. Bir'],
])('the warranty of work done on %s', (day, cihazBaslik, device, end) => {
  const tarih = { toDate: () => new Date(`${day}T10:00:00+03:00`) };
  const done = job.read(
    'is',
    { tarih, garantiAy: 12, cihazBaslik, islemler: ['Arıza', 'Fan Değişimi', 'Bakım'] },
    now,
  );
  const dayOfMonth = day.slice(-2);
  expect(warrantyReminderText(done, now, reminder)).toBe(
    frame(
      `${dayOfMonth} Aralık 2025 tarihinde ${device}yaptığımız arıza onarımı, fan değişimi, bakım işleminin garantisi ${dayOfMonth} Aralık 2026 ` +
        `tarihinde sona ${end} kontrol ya da bakım yapmamızı isterseniz size uygun günü bildirmeniz yeterli; randevunuzu oluşturalım.`,
    ),
  );
});

test.each([
  [
    { marka: 'Eca', tur: 'Kombi', secenekEtiketi: 'kW', secenek: '24', konum: 'Salon', bakimAy: 12 },
    'Eca kombi (kW: 24, salon) cihazınızın yıllık',
  ],
  [{ meslekAdi: 'VRF sistemi', bakimAy: 6 }, 'VRF sistemi cihazınızın 6 aylık'],
  [{}, 'Cihazınızın'],
])('the maintenance of %o', (fields, beginning) => {
  expect(maintenanceReminderText(device.read('d', fields, now), reminder)).toBe(
    frame(
      `${beginning} bakım zamanı gelmiştir. Size uygun bir gün bakımını yapmak isteriz; hangi gün uygun olduğunu bildirirseniz randevunuzu oluşturalım.`,
    ),
  );
});

test('money is asked for with the account to send it to, if there is one', () => {
  const { customer } = reminder;
  const end = '\n\nÖdemeyi yaptığınızda bu numaradan haber vermeniz yeterli.';
  const business = { firmaAdi: 'Poyraz', iban: 'TR12 0001 0000 11' };
  expect(paymentReminderText(1250, 'Montaj, montaj', { customer, business })).toBe(
    frame(
      `Montaj için kalan ödemeniz 1.250\u00a0₺.\n\nHavale/EFT için IBAN:\nTR12 0001 0000 11\nPoyraz${end}`,
    ),
  );
  expect(paymentReminderText(40, '', { customer, business: { firmaAdi: 'Poyraz', iban: ' ' } })).toBe(
    frame(`Kalan ödemeniz 40\u00a0₺.${end}`),
  );
  expect(paymentReminderText(40, '', { customer, business, overpaid: 500 })).toContain(
    'Kalan ödemeniz 40\u00a0₺.\nDaha önce fazla ödediğiniz 500\u00a0₺ bu tutardan düşülmüştür.\n',
  );
});
