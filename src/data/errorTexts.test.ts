import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TimeOut } from '#/data/cloudFailure';
import {
  callableErrorText,
  describeCallableErrorPreferServerText,
  describeFailedStep,
  describeServerError,
  describeWriteError,
  refusalReason,
} from '#/data/errorTexts';
import { serverMessageFromDetails } from '#/kit/text/serverMessage';

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));
afterEach(() => void vi.restoreAllMocks());

const failure = (code: string, message = '') => Object.assign(new Error(message), { code });

test.each([
  ['Firebase: Bu kullanıcı adı alınmış. (functions/already-exists).', 'Bu kullanıcı adı alınmış.'],
  ['Kasa kapalı. [409]', 'Kasa kapalı.'],
  ['INTERNAL', undefined],
  ['not-found', undefined],
  ['', undefined],
  [undefined, undefined],
  ['Hesap kapalı: permission denied by rules', 'Hesap kapalı.'],
  ['Hesap kapalı at /srv/index.js:3', undefined],
  ['The service is unavailable', undefined],
  ['Girişin kapalı; bu işlem yapılamaz.', 'Girişin kapalı; bu işlem yapılamaz.'],
  // "not" inside a Turkish word is no English word.
  ['Nöbet notü silindi; çünkü işnot bulunamadı.', 'Nöbet notü silindi; çünkü işnot bulunamadı.'],
])('the server said %j, people read %j', (message, expected) => {
  expect(serverMessageFromDetails(message)).toBe(expected);
});

const away = 'Sunucuya ulaşılamadı; internet bağlantını kontrol et.';
test.each([
  [failure('functions/internal', 'internal'), away],
  [failure('functions/unavailable', 'Sayım işleniyor, bekle.'), away],
  [failure('functions/already-exists', 'Bu kullanıcı adı alınmış. [409]'), 'Bu kullanıcı adı alınmış.'],
  [failure('functions/invalid-argument', 'bad'), 'İstek geçersiz; bilgileri kontrol et.'],
  [failure('storage/object-not-found', 'x'), 'Kayıt bulunamadı.'],
  [failure('storage/quota-exceeded', 'x'), 'Çok fazla deneme yapıldı; biraz sonra yeniden dene.'],
  [failure('auth/network-request-failed', 'x'), away],
  [failure('permission-denied', 'x'), 'Bu işlem için yetkin yok.'],
  [new TimeOut(), away],
  [new Error('?'), 'Bir sorun çıktı; biraz sonra yeniden dene.'],
])('%s is told as: %s', (error, text) => {
  expect(describeServerError(error)).toBe(text);
});

test('functions that write for people are quoted', () => {
  expect(callableErrorText(failure('functions/failed-precondition', 'Kasa to kapalı [400]'))).toBe(
    'Kasa to kapalı',
  );
  expect(callableErrorText(failure('functions/aborted', 'ABORTED'))).toBe(
    'Bir sorun çıktı; biraz sonra yeniden dene.',
  );
  const busy = failure('functions/unavailable', 'Sayım işleniyor, bekle.');
  expect(callableErrorText(busy)).toBe(away);
  expect(callableErrorText(failure('functions/deadline-exceeded', 'deadline-exceeded'))).toBe(away);
  expect(describeCallableErrorPreferServerText(busy)).toBe('Sayım işleniyor, bekle.');
});

test.each([
  [
    failure('functions/failed-precondition', 'En çok 300 ₺ iade edilebilir.'),
    'En çok 300 ₺ iade edilebilir.',
  ],
  [failure('functions/not-found'), 'İade yazılamadı.'],
  [failure('functions/internal', 'INTERNAL'), 'İade yazılamadı; internet bağlantını kontrol et.'],
  [failure('functions/deadline-exceeded', 'late'), 'İade yazılamadı; internet bağlantını kontrol et.'],
  [new TimeOut(), 'İade yazılamadı; internet bağlantını kontrol et.'],
])('a step that failed with %s is told as: %s', (error, text) => {
  expect(describeFailedStep(error, 'İade yazılamadı')).toBe(text);
});

test('a refused change names the record', () => {
  expect(describeWriteError(failure('permission-denied'), ' Müşteri ')).toBe(
    'Müşteri kaydedilmedi: bu işlem için yetkin yok; değişiklik geri alındı.',
  );
  expect(describeWriteError(failure('invalid-argument'), '  ')).toBe('Kayıt geçersiz, kaydedilmedi.');
  expect(describeWriteError(failure('unavailable'))).toBe('Kaydedilemedi. İnternet bağlantını kontrol et.');
  const lost = 'Failed to persist write: UnknownError: Connection to Indexed Database server lost.';
  expect(describeWriteError(failure('unavailable', lost), 'Randevu')).toBe(
    'Randevu kaydedilmedi: uygulama kayıtlarına ulaşamıyor. Kapatıp yeniden aç.',
  );
  const full = failure('unavailable', 'Failed to persist write: QuotaExceededError');
  expect(describeWriteError(full, 'Randevu')).toBe(
    'Randevu kaydedilmedi: cihazda yer kalmadı. Yer açıp yeniden dene.',
  );
  expect(refusalReason(full)).toBe('cihazda yer kalmadı');
  expect(describeWriteError(new Error('?'), 'Teklif')).toBe('Teklif kaydedilemedi, yeniden dene.');
});
