import type { Fields } from '#/model/writes';

const day = 24 * 3600_000;

interface Device {
  trade: 'klima' | 'kombi';
  type: string;
  brand: string;
  size: string;
  model: string;
  place: string;
  /** Days since the last maintenance. */
  servicedAgo: number;
}
interface Customer {
  name: string;
  phone: string;
  address: string;
  note?: string;
  company?: boolean;
  source?: 'Referans' | 'Basılı reklam' | 'İnternet' | 'Diğer';
  /** The salesperson who looks after them. */
  seller?: string;
  devices?: Device[];
}

const split = (brand: string, size: string, model: string, place: string, servicedAgo: number): Device => ({
  trade: 'klima',
  type: 'Duvar tipi klima',
  brand,
  size,
  model,
  place,
  servicedAgo,
});
const boiler = (brand: string, size: string, model: string, servicedAgo: number): Device => ({
  trade: 'kombi',
  type: 'Yoğuşmalı kombi',
  brand,
  size,
  model,
  place: 'Mutfak',
  servicedAgo,
});

export const customers: { [id: string]: Customer } = {
  demir: {
    name: 'Ayşe Demir',
    phone: '0555 000 01 01',
    address: 'Bahariye Cad. 41/6, Kadıköy, İstanbul',
    note: 'Zil çalışmıyor, gelince arayın.',
    source: 'Referans',
    devices: [
      split('Daikin', '12.000 BTU', 'Sensira', 'Salon', 190),
      split('Daikin', '9.000 BTU', 'Sensira', 'Yatak odası', 190),
    ],
  },
  yildiz: {
    name: 'Mehmet Yıldız',
    phone: '0555 000 01 02',
    address: 'Acıbadem Mah. Tekin Sok. 8/3, Üsküdar, İstanbul',
    devices: [boiler('Baymak', '24 kW', 'Lunatec', 372)],
  },
  ipek: {
    name: 'İpek Güneş',
    phone: '0555 000 01 03',
    address: 'Fenerbahçe Mah. Iğrıp Sok. 22, Kadıköy, İstanbul',
    source: 'İnternet',
    seller: 'satis',
  },
  cinar: {
    name: 'Çınar Eczanesi',
    phone: '0216 000 01 04',
    address: 'Bağdat Cad. 310/A, Erenköy, İstanbul',
    company: true,
    note: 'İlaç dolabı var; iş 19.00’dan sonra.',
    devices: [split('Mitsubishi Electric', '18.000 BTU', 'MSZ-HR50', 'Dükkân', 95)],
  },
  ozturk: {
    name: 'Şükrü Öztürk',
    phone: '0555 000 01 05',
    address: 'Göztepe Mah. Tanzimat Sok. 15/9, Kadıköy, İstanbul',
    devices: [
      boiler('Demirdöküm', '28 kW', 'Ademix', 40),
      split('Arçelik', '12.000 BTU', '12340', 'Salon', 230),
    ],
  },
  lokanta: {
    name: 'Sahil Lokantası',
    phone: '0216 000 01 06',
    address: 'İskele Meydanı 4, Kuzguncuk, İstanbul',
    company: true,
    seller: 'satis',
    devices: [
      { ...split('Samsung', '36.000 BTU', 'AC100', 'Salon', 150), type: 'Kaset tipi klima' },
      { ...split('Samsung', '36.000 BTU', 'AC100', 'Teras', 150), type: 'Kaset tipi klima' },
    ],
  },
  aksoy: {
    name: 'Gülten Aksoy',
    phone: '0555 000 01 07',
    address: 'Suadiye Mah. Plaj Yolu 12/5, Kadıköy, İstanbul',
    source: 'Referans',
    devices: [boiler('Vaillant', '24 kW', 'ecoTEC', 340)],
  },
  kaya: {
    name: 'Işıl Kaya',
    phone: '0555 000 01 08',
    address: 'Kozyatağı Mah. Değirmen Sok. 3/17, Kadıköy, İstanbul',
    source: 'Basılı reklam',
    seller: 'satis',
  },
  anaokulu: {
    name: 'Neşeli Adımlar Anaokulu',
    phone: '0216 000 01 09',
    address: 'Küçükyalı Mah. Çamlık Sok. 6, Maltepe, İstanbul',
    company: true,
    note: 'Hafta içi 17.30’dan sonra ya da cumartesi.',
    devices: [
      split('Bosch', '12.000 BTU', 'Climate 3000i', 'Sınıf 1', 12),
      split('Bosch', '12.000 BTU', 'Climate 3000i', 'Sınıf 2', 12),
    ],
  },
  sen: {
    name: 'Umut Şen',
    phone: '0555 000 01 10',
    address: 'Atalar Mah. Üsküdar Cad. 77/2, Kartal, İstanbul',
  },
};

/** Customers and their devices; some are due for maintenance. */
export function customerDocuments(now: Date): { [path: string]: Fields } {
  const ago = (days: number) => new Date(now.getTime() - days * day);
  const documents: { [path: string]: Fields } = {};
  Object.entries(customers).forEach(([id, customer], position) => {
    const devices = customer.devices ?? [];
    const lastJob = devices.length
      ? ago(Math.min(...devices.map((device) => device.servicedAgo)))
      : undefined;
    documents[`musteriler/${id}`] = {
      ad: customer.name,
      tel: customer.phone,
      adres: customer.address,
      not: customer.note ?? '',
      olusturma: ago(400 - position),
      guncelleme: lastJob ?? ago(20 + position),
      ...(lastJob && { sonIs: lastJob }),
      ...(customer.source && { kaynak: customer.source }),
      ...(customer.seller && { satisciUid: customer.seller }),
      ...(customer.company && { isletme: true }),
    };
    devices.forEach((device, index) => {
      documents[`cihazlar/${id}${index + 1}`] = {
        musteriId: id,
        meslekId: device.trade,
        meslekAdi: device.trade === 'klima' ? 'Klima' : 'Kombi',
        tur: device.type,
        marka: device.brand,
        secenekEtiketi: 'Kapasite',
        secenek: device.size,
        model: device.model,
        konum: device.place,
        bakimAy: device.trade === 'klima' ? 6 : 12,
        sonBakim: ago(device.servicedAgo),
        bekletBitis: null,
        olusturma: ago(400 - position),
        seriNo: '',
        kurulumTarihi: null,
        ureticiGarantiBitis: null,
        firmaGarantiBitis: null,
      };
    });
  });
  return documents;
}
