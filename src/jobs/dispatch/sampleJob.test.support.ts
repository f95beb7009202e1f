import { type AppointmentRecord, appointment } from '#/model/appointment';

/** A moment of Wednesday, 30 December 2026, or of another day of that month. */
export const at = (time: string, day = 30) => new Date(`2026-12-${day}T${time}:00+03:00`);

/** A job of an hour that Hasan has today. */
export const sampleJob = (time: string, fields: Partial<AppointmentRecord> = {}): AppointmentRecord => ({
  ...appointment.read(time, {}, at('08:00')),
  musteriAd: 'Ece Öz',
  atananUid: 'hasan',
  atananAd: 'Hasan Çelik',
  zaman: at(time),
  sure: 60,
  ...fields,
});

export const technicians = [
  { uid: 'emre', ad: 'Emre Kaya', tarih: null, departmanlar: ['usta'], randevuVerir: false, durdu: false },
  { uid: 'hasan', ad: 'Hasan Çelik', tarih: null, departmanlar: ['usta'], randevuVerir: false, durdu: false },
];
