import { expect, test } from 'vitest';
import { appointment } from '#/model/appointment';
import { replannedMeanwhile } from '#/model/appointmentState';

const at = (time: string) => new Date(`${time}:00+03:00`);
const friday = at('2027-01-01T10:00');
const monday = at('2027-01-04T16:00');
const hasans = { atananUid: 'hasan', atananAd: 'Hasan Çelik', zaman: friday };
const visit = { ...appointment.read('r', {}, friday), ...hasans };
const again = 'Yine de değiştireceksen yeniden kaydet.';

test.each([
  ['nothing', {}, { start: at('2027-01-01T15:00') }, null],
  [
    'the day, and another hour is chosen here',
    { zaman: monday },
    { start: at('2027-01-01T15:00') },
    `Bu randevunun günü bu arada 4 Ocak 16:00 oldu. ${again}`,
  ],
  ['the day, as it is chosen here too', { zaman: monday }, { start: monday }, null],
  [
    'its technician, and a third one is chosen here',
    { atananUid: 'emre', atananAd: 'Emre Kaya' },
    { assigneeUid: 'kemal' },
    `Bu iş bu arada başkasına verildi: Emre Kaya. ${again}`,
  ],
  ['the state: he set out, and only words were changed here', { durum: 'yolda' as const }, {}, null],
  [
    'the state: he set out, and a colleague is chosen here',
    { durum: 'yolda' as const },
    { assigneeUid: 'emre' },
    `Usta bu arada yola çıktı; iş onda kaldı. ${again}`,
  ],
  [
    'the state and the day',
    { durum: 'basladi' as const, zaman: monday },
    { start: at('2027-01-01T15:00') },
    `Usta bu arada işe başladı; iş onda kaldı. Bu randevunun günü bu arada 4 Ocak 16:00 oldu. ${again}`,
  ],
])('since the editor was opened a colleague has changed %s', (_, meanwhile, chosen, told) => {
  const latest = { ...visit, ...meanwhile };
  const choice = { start: latest.zaman, assigneeUid: latest.atananUid, ...chosen };
  expect(replannedMeanwhile(visit, latest, choice)).toBe(told);
  // Once told, it counts as seen.
  expect(replannedMeanwhile(latest, latest, choice)).toBeNull();
});
