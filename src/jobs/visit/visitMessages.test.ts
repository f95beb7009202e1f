import { expect, test } from 'vitest';
import { appointmentCancellationMessage, onTheWayMessage } from '#/jobs/visit/visitMessages';
import { readUserProfile } from '#/model/user';

const ece = { ad: 'ece öz', isletme: false };
const zaman = new Date('2026-03-10T09:05:00+03:00');

test('customers read when somebody comes, and when he doesn’t', () => {
  const nameless = readUserProfile('tek', {});
  expect(onTheWayMessage(ece, nameless, 30)).toBe(
    'Sayın Ece ÖZ,\nYola çıktık; yaklaşık 30 dakika içinde yanınızda olacağız.\n\nSaygılarımızla.',
  );
  const firm = readUserProfile('patron', { firmaAdi: 'Poyraz' });
  const cancelled = (tur: 'is' | 'gorusme', business = firm) =>
    appointmentCancellationMessage(ece, business, { zaman, tur });
  expect(cancelled('is')).toBe(
    'Sayın Ece ÖZ,\n10 Mart Salı saat 09:05 için planlanan randevunuz iptal edilmiştir. Yeni bir gün belirlemek isterseniz bu numaradan bize ulaşabilirsiniz.\n\nSaygılarımızla,\nPoyraz',
  );
  expect(cancelled('gorusme')).toContain('planlanan görüşmemiz iptal');
  expect(cancelled('is', readUserProfile('t', { rol: 'temsilci' }))).toContain('planlanan görüşmemiz iptal');
});
