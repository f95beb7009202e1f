import type { AppointmentRecord } from '#/model/appointment';
import type { QuoteRecord } from '#/model/quote';
import type { StockCount } from '#/model/stockCount';
import type { Fields } from '#/model/writes';

type Done = { ok: boolean };
type EmployeeForm = {
  ad: string;
  soyad: string;
  tel: string;
  kullaniciAdi: string;
};
type NewSignIn = {
  uid: string;
  kullaniciAdi: string;
  sifre: string;
};

/**
 * What phones ask of the server: each function with what it is sent and what it answers. `callFunction` and the
 * server's `callable` both take their types from here, so that neither can rename a key alone.
 */
export interface Calls {
  sifreUnuttum(sent: { kullaniciAdi: string; build?: number }): { tur: string; tel?: string };
  hesapKapatmaIstegi(sent: object): { tel?: string };
  bireyselCalisanAc(sent: EmployeeForm): NewSignIn;
  ekipCalisanEkle(sent: EmployeeForm & { departmanlar: readonly string[] }): NewSignIn;
  ekipCalisanDurum(sent: { uid: string; kapali: boolean }): Done;
  ekipCalisanDepartman(sent: { uid: string; departmanlar: readonly string[] }): Done;
  ekipRandevuYetkisi(sent: { uid: string; acik: boolean }): Done;
  ekipCalisanSifre(sent: { uid: string }): { kullaniciAdi: string; sifre: string };

  belgeAyarlariKaydet(sent: {
    fiyatKdv?: string;
    vergiNo?: string;
    vergiDairesi?: string;
    firmaEposta?: string;
  }): Done;
  kurulumEpostasi(sent: { eposta: string }): Done;
  faaliyetAlaniEkle(sent: { alanlar: readonly string[] }): Done;
  fiyatLinkiAl(sent: { yenile?: boolean }): { anahtar: string };

  /** `yazildi`: the number stands in the record `id` of the collection `kol` already. */
  belgeNumarasi(sent: { tur: 'form' | 'teklif' | 'teslim'; kol?: string; id?: string }): {
    no: number;
    yazildi: boolean;
  };
  /** `acilisBakiyesiyle` takes an import back: with what it wrote that they owe, but without whom somebody has changed. */
  musteriSil(sent: { musteriIdler: readonly string[]; acilisBakiyesiyle?: boolean }): {
    silinen: number;
    belgeli: { id: string }[];
  };

  /** Whether a customer whom the caller can't see has this number. */
  numaraKayitli(sent: { tel: string }): { var: boolean };

  /** About a quote, or about lines that aren't saved yet. `sinir` is the percentage that "marj" falls short of. */
  teklifMarji(sent: {
    tutar: number;
    teklifId?: string;
    kalemler?: readonly { stokId: string | null; miktar: number }[];
  }): { durum: 'yok' | 'zarar' | 'marj'; sinir: number };
  musteriLinkiAl(sent: { teklifId: string }): { anahtar: string };
  sozlesmeFirmaImzasi(sent: { teklifId: string; imza: string }): Done;
  satisRandevuVer(sent: {
    teklifId: string;
    randevuId: string;
    zaman: number;
    sure: number;
    aciklama: string;
    atananUid: string | null | undefined;
    oncelik: AppointmentRecord['oncelik'];
    sozSaat: number;
    musteriNot?: string | undefined;
    /** The checklist's id. */
    kontrolListesi?: string | undefined;
    malzemeListesi: readonly { ad: string; stokId: string | null | undefined }[];
  }): { atananAd: string; kalem: number };

  /** The lines as `lineItem` writes them. */
  perakendeSatisiDuzenle(sent: {
    teklifId: string;
    kalemler: readonly unknown[];
  }): Pick<QuoteRecord, 'durum' | 'onay'> & { toplam: number };
  parayiIadeEt(sent: { teklifId?: string; isId?: string; tutar: number; sebep: string }): {
    iadeEdilen: number;
    kalan: number;
    kasaya: boolean;
  };
  tahsilatIptal(sent: { tahsilatId: string; sebep: string }): { kalan: number };
  cariMahsup(sent: { sahipUid: string; hareketId: string; karar: 'onay' | 'red'; not?: string }): Done;

  sayimIslem(sent: {
    sayimId: string;
    islem: 'gonder' | 'onayaGonder' | 'onayla' | 'yenidenSaydir' | 'iptal';
    yeniden?: readonly string[];
  }): Pick<StockCount, 'durum' | 'yenidenSay'>;
  depoMiktarlari(sent: object): { kalemler: { id: string; ad: string; birim: string; miktar: number }[] };

  satinAlmaIslem(sent: {
    islem: 'olustur' | 'onayla' | 'reddet' | 'iptal' | 'siparis' | 'kabul' | 'kapat';
    id?: string;
    kalemler?: readonly { stokId: string; miktar: number; birimFiyat?: number }[];
    /** Each wholesaler gets a request of his own, sent or not. */
    toptanciyaAyir?: boolean;
    not?: string;
    neden?: string;
    sebep?: string;
    tedarikciId?: string | null;
    /** In milliseconds. */
    beklenenTarih?: number | null;
    gelenler?: readonly { gelen: number; hasarli: number }[];
    kabulSayisi?: number;
  }): PurchaseAnswer;
  alisFaturasiOku(sent: { dosya: string; tur: string }): Fields & { dosyaYolu: string };
  faturaDosyasiAc(sent: { faturaId: string }): { url: string };

  dogrulamaLinkiAl(sent: { tur: 'is' | 'randevu'; id: string }): { anahtar: string };
  kanitFotolari(sent: { randevuId: string; yollar: readonly string[] }): { eklenen: number };
  /** The corrected lines as `materialLines` writes them. */
  aracTeslimOnayi(sent: {
    talepId: string;
    karar: 'onayla' | 'duzeltme';
    duzeltme?: unknown;
    not?: string;
  }): Done;
  aracHareketleri(sent: { adet: number }): { arac?: { id: string }; talepler: Fields[]; sayimlar: object[] };

  kartiSilinenMusteriler(sent: { uid: string }): { gruplar: object[]; sinirli: boolean };
  girisAc(sent: { kullaniciAdi: string; sifre: string }): { uid: string };
  sifreSifirla(sent: { uid: string; sifre: string }): Done;
  hesapSil(sent: { uid: string }): Done;
  yedekListe(sent: { uid: string }): { yedekler: Fields[] };
  yedekAl(sent: { uid: string }): Done;
  yedekIndir(sent: { yol: string }): { json: string };
  yedekGeriYukle(sent: { yol: string; tamamen: boolean }): {
    yazilan: number;
    silinen: number;
    acilanGiris: string[];
    foto: number;
    oncekiYedek?: string;
    rol: string;
    uyarilar: string[];
  };
  yoneticiBelgeAra(sent: { uid: string; tur: string; aranan: string }): { sonuclar: object[] };
  yoneticiBelgeSil(sent: { uid: string; kol: string; id: string; sebep: string }): {
    adYazilan: number;
    ekSilinen: number;
    stokIade: number;
  };
  /** `kuru` only counts; `sonraki` is the account after which the next page begins. */
  maliyetTasi(sent: { kuru: boolean; sonraki: string; adet: number }): {
    hesaplar: object[];
    sonraki: string;
  };
}

/** What the steps of a purchase answer, each its own part of it. */
export type PurchaseAnswer = {
  ids?: string[];
  durum?: string;
  tutar?: number;
  siparisNo?: string;
  farklar?: string[];
};

export type Sent<Name extends keyof Calls> = Parameters<Calls[Name]>[0];
export type Answered<Name extends keyof Calls> = ReturnType<Calls[Name]>;
