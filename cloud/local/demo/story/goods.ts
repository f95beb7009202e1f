export interface Good {
  id: string;
  ad: string;
  birim: string;
  /** The minimum on the shelf; three times as much is ordered up to. */
  kritik: number;
  /** Without VAT. */
  alis: number;
  /** With VAT, as customers read it. */
  satis: number;
  kategori: string;
  tedarikci: keyof typeof wholesalers;
  marka?: string;
  kartTuru?: 'sarf' | 'demirbas' | 'hizmet';
}

export const wholesalers = {
  iklim: { ad: 'Marmara İklimlendirme', tel: '0216 000 02 01', vade: 30, vkn: '6120000011' },
  isi: { ad: 'Yakacık Isı Market', tel: '0216 000 02 02', vade: 30, vkn: '9370000012' },
  elektrik: { ad: 'Kartal Elektrik Toptan', tel: '0216 000 02 03', vade: 15, vkn: '5240000013' },
  parca: { ad: 'Dudullu Yedek Parça', tel: '0216 000 02 04', vade: 0, vkn: '3110000014' },
} as const;

type Row = [
  id: string,
  ad: string,
  birim: string,
  kritik: number,
  alis: number,
  satis: number,
  marka?: string,
];
const shelf = (kategori: string, tedarikci: Good['tedarikci'], rows: Row[], kartTuru?: Good['kartTuru']) =>
  rows.map(
    ([id, ad, birim, kritik, alis, satis, marka]): Good => ({
      id,
      ad,
      birim,
      kritik,
      alis,
      satis,
      kategori,
      tedarikci,
      ...(marka && { marka }),
      ...(kartTuru && { kartTuru }),
    }),
  );

/** The depot, at today's prices. */
export const goods: Good[] = [
  ...shelf('Klima', 'iklim', [
    ['klima9', 'Daikin Sensira 9.000 BTU', 'adet', 2, 24_800, 43_900, 'Daikin'],
    ['klima12', 'Daikin Sensira 12.000 BTU', 'adet', 3, 27_900, 48_900, 'Daikin'],
    ['klima18', 'Daikin Sensira 18.000 BTU', 'adet', 2, 41_500, 72_500, 'Daikin'],
    ['arcelik12', 'Arçelik 12340 12.000 BTU', 'adet', 2, 22_600, 39_900, 'Arçelik'],
    ['mitsubishi18', 'Mitsubishi MSZ-HR50 18.000 BTU', 'adet', 1, 47_800, 83_900, 'Mitsubishi Electric'],
    ['kaset36', 'Samsung kaset tipi 36.000 BTU', 'adet', 1, 74_000, 129_000, 'Samsung'],
  ]),
  ...shelf('Kombi', 'isi', [
    ['lunatec24', 'Baymak Lunatec 24 kW', 'adet', 2, 29_800, 51_900, 'Baymak'],
    ['ecotec24', 'Vaillant ecoTEC 24 kW', 'adet', 2, 43_200, 74_900, 'Vaillant'],
    ['ademix28', 'Demirdöküm Ademix 28 kW', 'adet', 1, 35_600, 61_900, 'Demirdöküm'],
    ['petek120', 'Panel radyatör 600x1200', 'adet', 4, 2_850, 4_900, 'Demirdöküm'],
  ]),
  ...shelf('Boru', 'iklim', [
    ['boru14', 'Bakır boru 1/4"', 'metre', 40, 118, 215],
    ['boru38', 'Bakır boru 3/8"', 'metre', 40, 186, 330],
    ['boru12', 'Bakır boru 1/2"', 'metre', 20, 262, 460],
    ['izolasyon', 'Boru izolasyonu', 'metre', 60, 23, 50],
    ['drenaj', 'Drenaj hortumu', 'metre', 30, 18, 42],
  ]),
  ...shelf('Gaz', 'iklim', [
    ['r32', 'R32 soğutucu gaz', 'kg', 8, 690, 1_450],
    ['r410', 'R410A soğutucu gaz', 'kg', 4, 860, 1_750],
  ]),
  ...shelf('Montaj', 'iklim', [
    ['konsol', 'Dış ünite konsolu', 'takım', 6, 340, 690],
    ['kablokanal', 'Klima kanalı 80x60', 'metre', 20, 74, 150],
    ['pompa', 'Drenaj pompası', 'adet', 2, 1_650, 3_200, 'Siccom'],
  ]),
  ...shelf('Tesisat', 'isi', [
    ['baca', 'Yoğuşmalı baca seti', 'takım', 3, 820, 1_650],
    ['vana', 'Küresel vana 1/2"', 'adet', 10, 165, 340],
    ['pprc', 'PPR-C boru 20 mm', 'metre', 25, 34, 75],
    ['termostat', 'Kablosuz oda termostatı', 'adet', 3, 2_150, 3_950, 'Honeywell'],
    ['inhibitor', 'Petek temizleme ilacı', 'litre', 5, 240, 520],
  ]),
  ...shelf('Elektrik', 'elektrik', [
    ['kablo', 'NYM kablo 3x2,5', 'metre', 50, 41, 85],
    ['sigorta', 'Otomatik sigorta 16 A', 'adet', 8, 108, 240],
    ['priz', 'Topraklı priz', 'adet', 8, 62, 150],
  ]),
  ...shelf('Yedek parça', 'parca', [
    ['kapasitor', 'Kapasitör 35 µF', 'adet', 6, 185, 650],
    ['fanmotor', 'İç ünite fan motoru', 'adet', 2, 1_480, 3_400],
    ['kart', 'Klima anakartı', 'adet', 1, 2_900, 5_900],
    ['filtre', 'Klima filtresi', 'adet', 10, 92, 290],
    ['ucyollu', 'Üç yollu vana motoru', 'adet', 3, 1_350, 2_950],
    ['genlesme', 'Genleşme tankı 8 litre', 'adet', 2, 990, 2_200],
    ['ntc', 'NTC sıcaklık sensörü', 'adet', 6, 145, 550],
    ['elektrot', 'Ateşleme elektrodu', 'adet', 4, 260, 850],
    ['sirkulasyon', 'Sirkülasyon pompası', 'adet', 1, 4_100, 7_900, 'Grundfos'],
  ]),
  ...shelf(
    'Sarf',
    'elektrik',
    [
      ['bant', 'Alüminyum bant', 'adet', 8, 58, 0],
      ['silikon', 'Şeffaf silikon', 'adet', 8, 76, 0],
      ['dubel', 'Dübel ve vida seti', 'paket', 6, 64, 0],
    ],
    'sarf',
  ),
];

export const good = (id: string): Good => goods.find((one) => one.id === id)!;
