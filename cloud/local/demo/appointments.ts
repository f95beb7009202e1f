import { addDays, atTime } from '#/kit/text/calendar';
import { type AppointmentRecord, appointment, appointmentToMap } from '#/model/appointment';
import type { Fields } from '#/model/writes';
import { customers } from '#cloud/local/demo/customers';

interface Visit extends Partial<Omit<AppointmentRecord, 'id'>> {
  customer: string;
  /** Days from today, hour, minute. */
  at: [days: number, hour: number, minute?: number];
}

const technicians = {
  hasan: { atananUid: 'usta1', atananAd: 'Hasan Çelik' },
  yigit: { atananUid: 'usta2', atananAd: 'Yiğit Özdemir' },
};

/** A week around today: done, under way, promised and still without a technician. */
const visits: { [id: string]: Visit } = {
  bakimAnaokulu: {
    customer: 'anaokulu',
    at: [-12, 17, 30],
    aciklama: 'Sınıf klimalarının bakımı',
    durum: 'tamam',
    kontrol: 'tamam',
    kontrolEden: 'Derya Koç',
    ...technicians.yigit,
  },
  petekAksoy: {
    customer: 'aksoy',
    at: [-1, 14],
    aciklama: 'Kombi yıllık bakımı, petek havası',
    durum: 'tamam',
    kontrol: 'bekliyor',
    kullanilan: [],
    ...technicians.hasan,
  },
  bakimDemir: {
    customer: 'demir',
    at: [0, 9, 30],
    aciklama: 'İki klimanın bakımı',
    cihazId: 'demir1',
    cihazBaslik: 'Daikin duvar tipi klima',
    ...technicians.hasan,
  },
  arizaYildiz: {
    customer: 'yildiz',
    at: [0, 13],
    aciklama: 'Kombi sıcak su vermiyor',
    oncelik: 'acil',
    cihazId: 'yildiz1',
    cihazBaslik: 'Baymak yoğuşmalı kombi',
    ...technicians.yigit,
  },
  kesifKaya: {
    customer: 'kaya',
    at: [0, 16],
    tur: 'kesif',
    aciklama: 'Üç odaya klima keşfi',
    satisciUid: 'satis',
    ...technicians.hasan,
  },
  gorusmeIpek: {
    customer: 'ipek',
    at: [1, 11],
    tur: 'gorusme',
    aciklama: 'Yazlık için klima teklifi konuşulacak',
    satisciUid: 'satis',
    atananUid: 'satis',
    atananAd: 'Burak Tan',
  },
  montajSen: { customer: 'sen', at: [1, 9], sure: 180, aciklama: '12.000 BTU klima montajı' },
  bakimLokanta: {
    customer: 'lokanta',
    at: [3, 10],
    sure: 120,
    aciklama: 'Kaset klimaların bakımı',
    satisciUid: 'satis',
  },
};

export function appointmentDocuments(now: Date): { [path: string]: Fields } {
  return Object.fromEntries(
    Object.entries(visits).map(
      ([
        id,
        {
          customer,
          at: [days, hour, minute],
          ...visit
        },
      ]) => {
        const { name, phone, address, company = false } = customers[customer]!;
        const record: AppointmentRecord = {
          ...appointment.read(id, {}, now),
          sure: 60,
          musteriId: customer,
          musteriAd: name,
          musteriTel: phone,
          musteriAdres: address,
          musteriIsletme: company,
          zaman: atTime(addDays(now, days), hour, minute),
          ...visit,
        };
        const saved = appointmentToMap(record);
        const fromTheField = (Object.keys(visit) as (keyof typeof visit)[]).filter((key) => !(key in saved));
        return [`randevular/${id}`, { ...saved, ...appointment.changes(record, ...fromTheField) }];
      },
    ),
  );
}
