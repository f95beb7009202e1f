import { addDays, addMonths } from '#/kit/text/calendar';
import { type CustomerRecord, customer } from '#/model/customer';
import { type CustomerDeviceRecord, device } from '#/model/device';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { phoneNumber } from '#cloud/local/demo/story/people';

export interface Customer extends CustomerRecord {
  devices: CustomerDeviceRecord[];
  /** It sets the days of their maintenance; nobody has to call. */
  hasContract: boolean;
}

const split = (text: string) => text.split(' ');
const firstNames = split(
  'Ayşe Mehmet Fatma Mustafa Zeynep Ahmet Elif Ali Hatice Hüseyin Emine Hasan Meryem İbrahim Şerife Murat Gülten Ömer Nazlı Yusuf Işıl Burak Sevgi Serkan Özlem Onur Çiğdem Tolga Pınar Volkan İpek Barış Derya Cem Songül Kaan Filiz Umut Nurten Ozan Aslı Ferhat Şükran Levent Canan Orhan Esra Tuncay Melek Sinan',
);
const surnames = split(
  'Yılmaz Kaya Demir Çelik Şahin Yıldız Yıldırım Öztürk Aydın Özdemir Arslan Doğan Kılıç Aslan Çetin Kara Koç Kurt Özkan Şimşek Polat Korkmaz Erdoğdu Acar Güneş Aksoy Tekin Ünal Işık Bulut Keskin Turan Gül Avcı Sarı Köse Taş Duman Uçar Şen Ateş Bozkurt Tunç Önal Güler Ekinci Sezer Akın Toprak Ilgaz',
);
const companies = [
  'Sahil Lokantası',
  'Çınar Eczanesi',
  'Neşeli Adımlar Anaokulu',
  'Moda Diş Polikliniği',
  'Bostancı Spor Salonu',
  'Özgün Yapı',
  'Erenköy Veteriner',
  'Işık Dershanesi',
  'Kalamış Butik Otel',
  'Yeni Ufuk Muhasebe',
  'Suadiye Kuaför',
  'Göztepe Fırını',
  'Marmara Lojistik',
  'Fener Kitabevi',
  'Şifa Tıp Merkezi',
  'Acıbadem Çiçekçilik',
  'Ada Mimarlık',
  'Öz Kartal Oto',
  'Küçükyalı Düğün Salonu',
  'Hisar Hukuk Bürosu',
  'Tuna Tekstil',
  'Beyaz Nokta Optik',
  'Kozyatağı Plaza Yönetimi',
  'İdeal Matbaa',
  'Çamlık Sitesi Yönetimi',
  'Pera Kahve',
  'Yelken Denizcilik',
  'Ritim Dans Okulu',
  'Anadolu Sigorta Acentesi',
  'Mavi Market',
];
const streets: { [place: string]: string[] } = {
  Kadıköy: ['Bahariye Cad.', 'Göztepe Mah. Tanzimat Sok.', 'Fenerbahçe Mah. Iğrıp Sok.', 'Moda Cad.'],
  Üsküdar: ['Acıbadem Mah. Tekin Sok.', 'Kuzguncuk Mah. İcadiye Cad.', 'Altunizade Mah. Kuşbakışı Cad.'],
  Maltepe: ['Küçükyalı Mah. Çamlık Sok.', 'Altayçeşme Mah. Çam Sok.', 'İdealtepe Mah. Rıfkı Tongsir Cad.'],
  Ataşehir: [
    'Barbaros Mah. Mor Sümbül Sok.',
    'Küçükbakkalköy Mah. Işıklar Cad.',
    'İçerenköy Mah. Değirmen Sok.',
  ],
  Kartal: ['Atalar Mah. Üsküdar Cad.', 'Cevizli Mah. Tugay Yolu Cad.', 'Yakacık Çarşı Mah. Ağaçlı Sok.'],
};
const notes = [
  'Zil çalışmıyor, gelince arayın.',
  'İş saat 19.00’dan sonra.',
  'Anahtar kapıcıda.',
  'Köpek var, önceden haber verin.',
  'Otopark yok; aracı yan sokağa bırakın.',
  'Fatura şirkete kesilecek.',
  'Dış ünite çatıda, merdiven gerekiyor.',
];

/** Somebody calls for the first time. */
export function newCustomer(firm: Firm, seller = ''): Customer {
  const { chance, now } = firm;
  const number = firm.customers.length;
  const isCompany = number % 9 === 4 && number / 9 < companies.length;
  const place = chance.one(Object.keys(streets));
  const door = isCompany ? `${chance.whole(1, 220)}` : `${chance.whole(1, 90)}/${chance.whole(1, 24)}`;
  const one: Customer = {
    ...customer.read(firm.newId(), {}, now),
    ad: isCompany ? companies[(number - 4) / 9]! : `${chance.one(firstNames)} ${chance.one(surnames)}`,
    tel: phoneNumber(1000 + number),
    adres: `${chance.one(streets[place]!)} ${door}, ${place}, İstanbul`,
    not: chance.happens(0.15) ? chance.one(notes) : '',
    kaynak: chance.oneOf({ Referans: 5, İnternet: 4, 'Basılı reklam': 1, Diğer: 1, '': 3 }),
    satisciUid: seller,
    isletme: isCompany,
    devices: [],
    hasContract: false,
  };
  firm.customers.push(one);
  saveCustomer(firm, one);
  return one;
}

export const saveCustomer = (firm: Firm, one: Customer) =>
  firm.write(`musteriler/${one.id}`, customer.whole(one));

/** Sales staff see their own customers only; for others they could neither change a quote nor call. */
export function leaveToSeller(firm: Firm, one: Customer): void {
  if (one.satisciUid) return;
  one.satisciUid = 'satis';
  saveCustomer(firm, one);
}

/** Something happened with them: they move to the top of the list. */
export function touchCustomer(firm: Firm, one: Customer, lastJob?: Date): void {
  one.guncelleme = firm.now;
  if (lastJob) one.sonIs = lastJob;
  saveCustomer(firm, one);
}

export type Trade = 'klima' | 'kombi';
const models = {
  klima: [
    ['Daikin', '12.000 BTU', 'Sensira'],
    ['Daikin', '9.000 BTU', 'Sensira'],
    ['Arçelik', '12.000 BTU', '12340'],
    ['Mitsubishi Electric', '18.000 BTU', 'MSZ-HR50'],
    ['Samsung', '18.000 BTU', 'WindFree'],
    ['Bosch', '12.000 BTU', 'Climate 3000i'],
    ['Vestel', '12.000 BTU', 'Doğa'],
  ],
  kombi: [
    ['Baymak', '24 kW', 'Lunatec'],
    ['Vaillant', '24 kW', 'ecoTEC'],
    ['Demirdöküm', '28 kW', 'Ademix'],
    ['Bosch', '24 kW', 'Condens 2200'],
  ],
} as const;
const rooms = ['Salon', 'Yatak odası', 'Çocuk odası', 'Mutfak', 'Ofis', 'Toplantı odası', 'Teras'];

/** A device that already hangs there, or the one that was just put up. */
export function newDevice(
  firm: Firm,
  owner: Customer,
  trade: Trade,
  installed?: { marka: string; visitId: string },
): CustomerDeviceRecord {
  const { chance, now } = firm;
  const known = models[trade].filter(([marka]) => marka === installed?.marka);
  const [marka, secenek, model] = chance.one<readonly [string, string, string]>(
    known.length > 0 ? known : models[trade],
  );
  const one: CustomerDeviceRecord = {
    ...device.read(firm.newId(), {}, now),
    kaynakRandevuId: installed?.visitId ?? '',
    musteriId: owner.id,
    meslekId: trade,
    meslekAdi: trade === 'klima' ? 'Klima' : 'Kombi',
    tur: trade === 'kombi' ? 'Yoğuşmalı kombi' : 'Duvar tipi klima',
    marka,
    secenekEtiketi: 'Kapasite',
    secenek,
    model,
    konum: trade === 'kombi' ? 'Mutfak' : rooms[owner.devices.length % rooms.length]!,
    // Not everybody wants to be reminded.
    bakimAy: owner.isletme ? 6 : chance.one([0, 12]),
    sonBakim: installed ? now : addDays(now, -chance.whole(20, owner.isletme ? 170 : 350)),
    seriNo: `${marka.slice(0, 2).toUpperCase()}${chance.whole(1_000_000, 9_999_999)}`,
    ...(installed && {
      kurulumTarihi: now,
      ureticiGarantiBitis: addMonths(now, 36),
      firmaGarantiBitis: addMonths(now, 24),
    }),
  };
  owner.devices.push(one);
  saveDevice(firm, one);
  return one;
}

export const saveDevice = (firm: Firm, one: CustomerDeviceRecord) =>
  firm.write(`cihazlar/${one.id}`, device.whole(one));
