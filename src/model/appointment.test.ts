import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { appointment, appointmentChanges, appointmentToMap } from '#/model/appointment';
import {
  isAppointmentOverdue,
  isStartingWithinHour,
  lastActivityTime,
  overdueAppointmentLabel,
} from '#/model/appointmentState';
import { now, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const read = (document: Fields) => appointment.read('r1', document, now);

test('odd values read as the plain case', () => {
  expect(
    read({
      durum: '',
      oncelik: 'ACIL',
      tur: 'servis',
      sure: 2000,
      formNo: '12',
      cihazId: '',
      kullanilan: 'x',
      kanitFotolari: [{ yol: '' }, { yol: 'a' }],
      fotolar: [{ yol: 'b', tur: 'x' }],
    }),
  ).toMatchObject({
    durum: 'bekliyor',
    oncelik: 'normal',
    tur: 'is',
    sure: 1440,
    formNo: null,
    cihazId: null,
    zaman: now,
    kullanilan: null,
    kanitFotolari: [{ yol: 'a', tur: 'bitis' }],
    fotolar: [{ yol: 'b', tur: 'sonra', tarih: momentAt(2026, 1, 1) }],
  });
  expect([read({ sure: -5 }).sure, read({ sure: 45.7 }).sure]).toEqual([0, 45]);
  expect(read({ kullanilan: [] }).kullanilan).toEqual([]);
});

test('an edit in the office keeps how far the work is, and what the depot has laid out', () => {
  const one = read({
    durum: 'yolda',
    isId: 'i1',
    malzemeListesi: [{ ad: ' Vana ', hazir: true, miktar: 2, birim: 'adet' }],
    kontrolListesi: { id: 'l1', ad: 'Kombi', maddeler: [{ baslik: 'Basınç', tur: 'olcum', birim: ' ' }] },
    kontrol: 'eksik',
  });
  const map = appointmentToMap(one);
  expect(map).not.toHaveProperty('kontrol');
  expect(map).toMatchObject({
    durum: 'yolda',
    kapanis: null,
    malzemeListesi: [{ ad: 'Vana', miktar: 2, birim: 'adet' }],
    kontrolListesi: { id: 'l1', ad: 'Kombi', maddeler: [{ baslik: 'Basınç', tur: 'olcum', zorunlu: true }] },
  });
  expect((map.malzemeListesi as Fields[])[0]).not.toHaveProperty('hazir');

  const moved = { ...one, atananUid: 'veli2', aciklama: 'Bakım' };
  expect(appointmentChanges(one, moved)).toEqual({ atananUid: 'veli2', atananAd: '', aciklama: 'Bakım' });
});

test('a promised time is near for an hour, then broken', () => {
  const promised = (minutes: number, more: Fields = {}) =>
    read({ sozZamani: stored(new Date(now.getTime() + minutes * 60_000)), ...more });
  expect([61, 60, 0, -1].map((minutes) => isStartingWithinHour(promised(minutes), now))).toEqual([
    false,
    true,
    true,
    false,
  ]);
  expect([0, -1].map((minutes) => isAppointmentOverdue(promised(minutes), now))).toEqual([false, true]);
  expect(isAppointmentOverdue(promised(-1, { baslama: stored(now) }), now)).toBe(false);
  expect(isAppointmentOverdue(promised(-1, { durum: 'tamam' }), now)).toBe(false);
  expect(overdueAppointmentLabel(promised(-1), true).text).toBe('Atanmadı');
});

test('photos and signature tell when something last happened', () => {
  const at = (hour: number) => stored(momentAt(2026, 12, 30, hour));
  const fotolar = [{ tarih: at(12) }, { tarih: at(11) }];
  expect(lastActivityTime(read({ fotolar, kapanis: at(18) }))).toEqual(momentAt(2026, 12, 30, 12));
  expect(lastActivityTime(read({ zaman: at(8), baslama: at(9) }))).toEqual(momentAt(2026, 12, 30, 9));
});
