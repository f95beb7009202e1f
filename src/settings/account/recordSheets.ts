import type { CollectionName } from '#/model/collections';

/** Not for the copy: costs beside their records, prices that the phone works with, and the server's own notes. */
type LeftOut =
  | 'teklifMaliyetleri'
  | 'musteriLinkleri'
  | 'iscilik'
  | 'isMaliyetleri'
  | 'stokHareketMaliyetleri'
  | 'rezervasyonlar'
  | 'sayimMaliyetleri'
  | 'ekipAraclari'
  | 'aracSeviyeleri'
  | 'satinAlmaFiyatlari'
  | 'imzalar'
  | 'gizli'
  | 'sayaclar'
  | 'islenen'
  | 'ortalamalar';

/** The name of each collection's sheet. */
export const recordSheets: Record<Exclude<CollectionName, LeftOut>, string> = {
  musteriler: 'Müşteriler',
  cihazlar: 'Cihazlar',
  randevular: 'Randevular',
  isler: 'İşler',
  teklifler: 'Teklifler',
  sozlesmeler: 'Sözleşmeler',
  tahsilatlar: 'Tahsilatlar',
  kasa: 'Kasa',
  kasaTanimlari: 'Kasa tanımları',
  stok: 'Stok',
  stokMaliyetleri: 'Stok maliyetleri',
  stokFiyatlari: 'Stok satış fiyatları',
  stokHareketleri: 'Stok hareketleri',
  sayimlar: 'Sayımlar',
  satinAlmalar: 'Satın almalar',
  alisFaturalari: 'Alış faturaları',
  tedarikciler: 'Toptancılar',
  tedarikciHareketleri: 'Toptancı hareketleri',
  malzemeTalepleri: 'Malzeme talepleri',
  zimmetler: 'Zimmetler',
  ustaOdemeleri: 'Usta ödemeleri',
  primOdemeleri: 'Prim ödemeleri',
  maaslar: 'Maaşlar',
  maasOdemeleri: 'Maaş ödemeleri',
  personelHareketleri: 'Personel carisi',
  nakitZimmet: 'Nakit zimmeti',
  nakitTeslimleri: 'Nakit teslimleri',
  kontrolListeleri: 'Kontrol listeleri',
  atolyeKayitlari: 'Atölye kayıtları',
  isletmeBelgeleri: 'İşletme belgeleri',
};
