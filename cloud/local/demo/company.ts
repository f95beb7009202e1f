import type { Write } from '#/model/writes';
import { appointmentDocuments } from '#cloud/local/demo/appointments';
import { type Built, buildBusiness, type Person } from '#cloud/local/demo/buildBusiness';
import { customerDocuments } from '#cloud/local/demo/customers';
import { stockDocuments } from '#cloud/local/demo/stock';

const team: Person[] = [
  { userName: 'mudur', name: 'Selim Arslan', departments: ['mudur'], phone: '0555 000 00 02' },
  { userName: 'muhendis', name: 'Derya Koç', departments: ['muhendis'], phone: '0555 000 00 03' },
  {
    userName: 'satis',
    name: 'Burak Tan',
    departments: ['satis'],
    phone: '0555 000 00 04',
    givesAppointments: true,
  },
  { userName: 'ofis', name: 'Elif Şahin', departments: ['ofis'], phone: '0555 000 00 05' },
  { userName: 'depo', name: 'Kemal Uslu', departments: ['depo'], phone: '0555 000 00 06' },
  { userName: 'muhasebe', name: 'Hülya Er', departments: ['muhasebe'], phone: '0555 000 00 07' },
  { userName: 'usta1', name: 'Hasan Çelik', departments: ['usta'], phone: '0555 000 00 08' },
  { userName: 'usta2', name: 'Yiğit Özdemir', departments: ['usta'], phone: '0555 000 00 09' },
];

/** An air-conditioning and heating firm on the Asian side of Istanbul, with everybody who can work in one. */
const company = (now: Date): Built =>
  buildBusiness({
    owner: 'patron',
    team,
    profile: {
      isletme: true,
      firmaAdi: 'Poyraz İklimlendirme',
      yetkiliAdi: 'Nermin Poyraz',
      firmaTel: '0216 000 00 01',
      firmaAdres: 'Rasimpaşa Mah. Rıhtım Cad. 18/A, Kadıköy, İstanbul',
      firmaEposta: 'bilgi@poyraz.example',
      vergiDairesi: 'Kadıköy',
      vergiNo: '1234567890',
      fiyatKdv: 'dahil',
      meslekler: ['klima', 'kombi'],
      gizliTasindi: true,
      stokFiyatTasindi: true,
      hizmetFiyatlari: [
        { ad: 'Klima bakımı', birim: 'adet', fiyat: 1500 },
        { ad: 'Kombi yıllık bakımı', birim: 'adet', fiyat: 1800 },
        { ad: 'Klima montajı', birim: 'adet', fiyat: 4500 },
        { ad: 'Arıza tespiti', birim: 'iş', fiyat: 900 },
      ],
    },
    documents: {
      'gizli/sahip': { ciroHedefi: 450_000, cikisEsigi: 10_000, sayimEsigi: 1_000, marjUyari: 15 },
      'gizli/muhasebe': { primKurali: { tur: 'toplam', oran: 2, hedef: 0 }, hakedisTarifesi: [] },
      'gizli/teklif': { onayEsigi: 5_000, mudurIndirimSiniri: 10, iban: '' },
      'gizli/satinAlma': { satinAlmaEsigi: 5_000 },
      ...customerDocuments(now),
      ...appointmentDocuments(now),
      ...stockDocuments(now),
    },
  });

/** One man, his van and his phone. */
const onePerson = (now: Date): Built =>
  buildBusiness({
    owner: 'tekkisi',
    profile: {
      firmaAdi: 'Ege Kombi Servisi',
      firmaTel: '0555 000 03 01',
      meslekler: ['kombi'],
      sonTeklifNo: 0,
    },
    documents: {
      'musteriler/aslan': {
        ad: 'Nazlı Aslan',
        tel: '0555 000 03 02',
        adres: 'Yalı Mah. 6420 Sok. 9/2, Karşıyaka, İzmir',
        not: '',
        olusturma: now,
        guncelleme: now,
      },
    },
  });

const salesRepresentative = (): Built =>
  buildBusiness({
    owner: 'temsilci',
    profile: { rol: 'temsilci', firmaAdi: 'Toprak Isı Bayi Temsilciliği', firmaTel: '0555 000 04 01' },
  });

const administrator = (): Built => buildBusiness({ owner: 'yonetici', profile: { rol: 'admin' } });

/** The trades are shared by all businesses. */
const trades: Write[] = [
  {
    path: 'meslekler/klima',
    set: {
      ad: 'Klima',
      turler: ['Duvar tipi klima', 'Salon tipi klima', 'Kaset tipi klima', 'Kanal tipi klima', 'Multi klima'],
      markalar: ['Arçelik', 'Bosch', 'Daikin', 'Mitsubishi Electric', 'Samsung', 'Vestel', 'Diğer'],
      secenekEtiketi: 'Kapasite',
      secenekler: ['9.000 BTU', '12.000 BTU', '18.000 BTU', '24.000 BTU', '36.000 BTU'],
      islemler: ['Bakım', 'Montaj', 'Söküm', 'Gaz dolumu', 'Arıza', 'Parça değişimi', 'Keşif'],
      bakimAy: 6,
      sira: 1,
    },
  },
  {
    path: 'meslekler/kombi',
    set: {
      ad: 'Kombi',
      turler: ['Yoğuşmalı kombi', 'Hermetik kombi', 'Bacalı kombi'],
      markalar: ['Baymak', 'Bosch', 'Demirdöküm', 'Vaillant', 'Diğer'],
      secenekEtiketi: 'Kapasite',
      secenekler: ['20 kW', '24 kW', '28 kW', '30 kW', '35 kW'],
      islemler: ['Yıllık bakım', 'Arıza', 'Montaj', 'Petek temizliği', 'Parça değişimi', 'Keşif'],
      bakimAy: 12,
      sira: 2,
    },
  },
];

export function demoCompany(now: Date): Built {
  const parts = [company(now), onePerson(now), salesRepresentative(), administrator()];
  return {
    userNames: parts.flatMap((part) => part.userNames),
    writes: [...trades, ...parts.flatMap((part) => part.writes)],
  };
}
