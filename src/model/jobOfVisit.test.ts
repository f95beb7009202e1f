import { expect, test } from 'vitest';
import { appointment } from '#/model/appointment';
import { job } from '#/model/job';
import { workHistory } from '#/model/jobOfVisit';
import { now, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

test('what was sold or agreed on before is work too, and nothing is told twice', () => {
  const visit = (id: string, day: string, fields: Fields = {}) =>
    appointment.read(id, { tur: 'is', durum: 'tamam', zaman: stored(day), ...fields }, now);
  const repair = job.read('tamir', { tarih: stored('2026-12-05'), randevuId: 'yazilan' }, now);
  const history = workHistory(
    [repair],
    [
      visit('montaj', '2026-12-01', { baslama: stored('2026-12-09'), formNo: 7, atananAd: 'Ali' }),
      visit('bakim', '2026-12-03', { kontrol: 'eksik', yapan: 'Derya' }),
      visit('kesif', '2026-12-04', { tur: 'kesif' }),
      visit('yazilan', '2026-12-05', { kontrol: 'eksik' }),
      visit('baska', '2026-12-06', { isId: 'x' }),
    ],
  );
  expect(history.map(({ id }) => id)).toEqual(['montaj', 'tamir', 'bakim']);
  expect(history.map(({ visit }) => visit !== undefined)).toEqual([true, false, true]);
  expect(history.map(({ isSentBack = false }) => isSentBack)).toEqual([false, true, true]);
  expect(history[0]).toMatchObject({ formNo: 7, yapan: 'Ali' });
  expect(history[2]?.yapan).toBe('Derya');
});
