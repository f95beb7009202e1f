import type { Fields } from '#/model/writes';

/** id, name, unit, quantity, minimum, purchase price, sale price, category, wholesaler */
const cards = [
  ['boru14', 'Bakır boru 1/4"', 'metre', 85, 30, 95, 160, 'Boru', 'iklim'],
  ['boru38', 'Bakır boru 3/8"', 'metre', 60, 30, 150, 240, 'Boru', 'iklim'],
  ['boru12', 'Bakır boru 1/2"', 'metre', 12, 30, 210, 330, 'Boru', 'iklim'],
  ['izolasyon', 'Boru izolasyonu', 'metre', 140, 50, 18, 35, 'Boru', 'iklim'],
  ['drenaj', 'Drenaj hortumu', 'metre', 75, 25, 14, 30, 'Boru', 'iklim'],
  ['r32', 'R32 soğutucu gaz', 'kg', 17.5, 10, 520, 950, 'Gaz', 'iklim'],
  ['r410', 'R410A soğutucu gaz', 'kg', 6, 5, 690, 1200, 'Gaz', 'iklim'],
  ['konsol', 'Dış ünite konsolu', 'takım', 14, 6, 260, 450, 'Montaj', 'iklim'],
  ['kablo', 'NYM kablo 3x2,5', 'metre', 120, 50, 32, 55, 'Elektrik', 'elektrik'],
  ['sigorta', 'Otomatik sigorta 16 A', 'adet', 22, 10, 85, 150, 'Elektrik', 'elektrik'],
  ['kapasitor', 'Kapasitör 35 µF', 'adet', 9, 5, 140, 320, 'Yedek parça', 'elektrik'],
  ['klima12', 'Duvar tipi klima 12.000 BTU', 'adet', 4, 2, 21500, 28900, 'Cihaz', 'iklim'],
  ['klima18', 'Duvar tipi klima 18.000 BTU', 'adet', 2, 1, 31800, 41500, 'Cihaz', 'iklim'],
  ['kombi24', 'Yoğuşmalı kombi 24 kW', 'adet', 3, 1, 34200, 44900, 'Cihaz', 'isi'],
  ['genlesme', 'Genleşme tankı 8 litre', 'adet', 5, 3, 780, 1450, 'Yedek parça', 'isi'],
  ['ucyollu', 'Üç yollu vana motoru', 'adet', 1, 2, 1150, 2200, 'Yedek parça', 'isi'],
  ['baca', 'Yoğuşmalı baca seti', 'takım', 6, 2, 640, 1100, 'Montaj', 'isi'],
  ['filtre', 'Klima filtresi', 'adet', 18, 8, 70, 180, 'Yedek parça', 'iklim'],
] as const;

const wholesalers = {
  iklim: ['Marmara İklimlendirme', '0216 000 02 01'],
  isi: ['Yakacık Isı Market', '0216 000 02 02'],
  elektrik: ['Kartal Elektrik Toptan', '0216 000 02 03'],
} as const;

export function stockDocuments(now: Date): { [path: string]: Fields } {
  const documents: { [path: string]: Fields } = {};
  for (const [id, [ad, tel]] of Object.entries(wholesalers)) {
    documents[`tedarikciler/${id}`] = { ad, tel, not: '' };
  }
  for (const [id, ad, birim, miktar, kritik, alisFiyati, satisFiyati, kategori, tedarikciId] of cards) {
    documents[`stok/${id}`] = {
      ad,
      barkod: '',
      birim,
      miktar,
      kritik,
      paketAdi: '',
      paketMiktari: 0,
      marka: '',
      model: '',
      kod: '',
      kartTuru: 'ticari',
      kategori,
      tedarikciId,
      tedarikciKodu: '',
      hedefMiktar: kritik * 3,
      kdv: 20,
    };
    documents[`stokFiyatlari/${id}`] = { satisFiyati };
    documents[`stokMaliyetleri/${id}`] = { alisFiyati, ortalamaMaliyet: alisFiyati };
    documents[`stokHareketleri/${id}_acilis`] = {
      stokId: id,
      ad,
      birim,
      tur: 'acilis',
      miktar,
      sonra: miktar,
      tarih: new Date(now.getTime() - 90 * 24 * 3600_000),
      kaynak: '',
      aciklama: '',
      yapan: 'Hülya Er',
      konum: 'depo',
    };
  }
  return documents;
}
