import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { hasUpcomingMeeting, lead, leadDisplayName } from '#/model/lead';
import { now, stored } from '#/model/samples.test.support';

test('a damaged lead reads as one to be called, with its usable notes, newest first', () => {
  const old = momentAt(2026, 1, 5);
  const recent = momentAt(2026, 2, 5);
  const read = lead.read(
    'g1',
    {
      durum: 'Olumlu',
      randevu: 1234567890,
      notlar: [
        { tarih: stored(old), yazi: ' aradım ' },
        { tarih: stored(recent), yazi: 'ilgili' },
        { tarih: stored(recent), yazi: ' ' },
        { tarih: 5, yazi: 'tarihsiz' },
        'metin',
      ],
    },
    now,
  );
  expect(read).toMatchObject({ durum: 'aranacak', randevu: null });
  expect(read.notlar).toEqual([
    { tarih: recent, yazi: 'ilgili' },
    { tarih: old, yazi: 'aradım' },
  ]);
  expect(lead.whole(read)).toMatchObject({ randevu: null, notlar: read.notlar });
});

test('a meeting stays upcoming for an hour', () => {
  const minutesAgo = (minutes: number) => ({ randevu: new Date(now.getTime() - minutes * 60_000) });
  expect(hasUpcomingMeeting(minutesAgo(59), now)).toBe(true);
  expect(hasUpcomingMeeting(minutesAgo(61), now)).toBe(false);
  expect(leadDisplayName({ ad: ' ada ', soyad: '' })).toBe('ada');
  expect(leadDisplayName({ ad: ' ada ', soyad: 'kara' })).toBe('Ada KARA');
});
