import { addMonths } from '#/kit/text/calendar';
import type { CustomerRecord } from '#/model/customer';
import type { LineItem } from '#/model/lineItem';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { stockCard, stockCardToMapForWrite } from '#/model/stockCard';
import { type Built, buildBusiness } from '#cloud/local/demo/buildBusiness';
import { OwnBooks } from '#cloud/local/demo/OwnBooks';
import { phoneNumber } from '#cloud/local/demo/story/people';

const account = { uid: 'temsilci', firm: 'Toprak Isı Bayi Temsilciliği' };

const products = {
  kombi: ['Bosch Condens 2200 24 kW', 'Bosch', 36_500, 42_000],
  panel: ['Panel radyatör 600 × 1000', 'Demirdöküm', 3_100, 3_900],
  kazan: ['Yoğuşmalı duvar tipi kazan 100 kW', 'Baymak', 148_000, 176_000],
  pompa: ['Isı pompası 12 kW', 'Daikin', 212_000, 248_000],
} as const;

/** He sells to those who build and mount. */
export function salesRepresentative(now: Date): Built {
  const since = addMonths(now, -5);
  const books = new OwnBooks(now, account);
  for (const [id, [ad, marka, alisFiyati, satisFiyati]] of Object.entries(products)) {
    const card = { ...stockCard.read(id, {}, now), ad, marka, satisFiyati };
    books.documents[`stok/${id}`] = { ...stockCardToMapForWrite(card, false), alisFiyati };
  }
  const line = (id: keyof typeof products, miktar: number): LineItem => {
    const [ad, , birimMaliyet, birimFiyat] = products[id];
    return { stokId: id, ad, miktar, birim: 'adet', birimFiyat, birimMaliyet };
  };

  let phone = 402;
  const meet = (id: string, ad: string, adres: string) =>
    books.meet(id, since, { ad, tel: phoneNumber(phone++), adres: `${adres}, Bursa`, isletme: true });
  const yildiz = meet('yildiz', 'Yıldız Tesisat', 'Üçevler Mah. Nilüfer Cad. 41, Nilüfer');
  const korfez = meet('korfez', 'Körfez Yapı', 'Özlüce Mah. Ahmet Taner Kışlalı Bul. 8, Nilüfer');
  const bahar = meet('bahar', 'Bahar Butik Otel', 'Çekirge Mah. Zübeyde Hanım Cad. 23, Osmangazi');
  const akin = meet('akin', 'Akın Isıtma', 'Beşevler Mah. Sanayi Cad. 117, Nilüfer');
  const defne = meet('defne', 'Defne Sitesi Yönetimi', 'Ataevler Mah. Ilgaz Sok. 5, Nilüfer');

  const meeting = (id: string, whom: CustomerRecord, zaman: Date, aciklama: string, more = {}) => {
    books.visit(id, whom, { zaman, aciklama, ...more });
  };
  let no = 0;
  const offer = (whom: CustomerRecord, daysAgo: number, content: Partial<QuoteRecord>) => {
    no++;
    return books.offer(whom, { no, tarih: books.day(-daysAgo, 17), ...content });
  };
  /** Sold some days after the quote; `share` of the price is paid. */
  const sell = (whom: CustomerRecord, daysAgo: number, share: number, content: Partial<QuoteRecord>) => {
    const sonucTarihi = books.day(5 - daysAgo, 11);
    const total = quoteNetTotal({ malzemeler: [], iscilik: 0, indirim: 0, ...content });
    const odenen = Math.round((total * share) / 1_000) * 1_000;
    const teklifId = offer(whom, daysAgo, { ...content, durum: 'kabul', sonucTarihi, odenen });
    books.take(whom, { teklifId }, { amount: odenen, method: 'Havale', on: sonucTarihi });
  };

  sell(yildiz, 58, 1, { aciklama: '6 kombi', malzemeler: [line('kombi', 6)] });
  sell(korfez, 20, 0.5, { aciklama: 'B blok radyatörleri', malzemeler: [line('panel', 48)], indirim: 7_200 });
  offer(defne, 33, {
    aciklama: 'Merkezi kazan',
    malzemeler: [line('kazan', 2)],
    durum: 'ret',
    sonucTarihi: books.day(-12, 15),
  });
  const held = { durum: 'tamam', baslama: books.day(-5, 14) };
  meeting('otel', bahar, books.day(-5, 14), 'Otelin ısı pompası', held);
  const asked = { gorusmeId: 'otel', kararTarihi: books.day(0, 0) };
  const teklifId = offer(bahar, 5, { aciklama: 'Isı pompası', malzemeler: [line('pompa', 1)], ...asked });
  books.documents['randevular/otel']!.verilenTeklifId = teklifId;
  offer(akin, 1, { aciklama: '4 kombi', malzemeler: [line('kombi', 4)], kararTarihi: books.day(3, 0) });

  meeting('bugun1', yildiz, books.later(1), 'Yeni sezon fiyatları');
  meeting('bugun2', korfez, books.later(3), 'C blok için kombi');
  meeting('sonra', defne, books.day(2, 11), 'Kazan teklifine yeniden bakış');

  return buildBusiness({
    owner: account.uid,
    since,
    profile: {
      rol: 'temsilci',
      firmaAdi: account.firm,
      yetkiliAdi: 'Aslı Toprak',
      firmaTel: phoneNumber(401),
      sonTeklifNo: no,
    },
    documents: books.documents,
  });
}
