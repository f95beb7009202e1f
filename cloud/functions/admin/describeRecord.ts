import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import { collection } from '#/model/collection';
import { customer, customerDisplayName } from '#/model/customer';
import { job, jobTotal, jobWorkSummary } from '#/model/job';
import { type LineItem, lineAmount } from '#/model/lineItem';
import { isRetailSale, quote, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import type { Fields } from '#/model/writes';

export interface Described {
  tur: string;
  baslik: string;
  alt: string;
  iptal: boolean;
  musteriId: string;
  musteriAd: string;
  tarih: Date;
  tutar: number;
  kalemler: readonly LineItem[];
}

const appointmentKinds: { [kind in AppointmentRecord['tur']]: string } = {
  is: 'Randevu',
  kesif: 'Keşif',
  gorusme: 'Görüşme',
};
const formLabel = (formNo: number | null) => (formNo ? `Form ${formNo}` : '');

/** A record in the words in which an administrator looks for it. */
export function describeRecord(kol: string, id: string, fields: Fields, now: Date): Described | undefined {
  const nothing = { iptal: false, tutar: 0, kalemler: [] };
  switch (kol) {
    case 'musteriler': {
      const one = customer.read(id, fields, now);
      const name = customerDisplayName(one);
      const alt = joinNonBlankWithDot([one.tel, one.adres]);
      return {
        ...nothing,
        tur: 'Müşteri',
        baslik: name,
        alt,
        musteriId: id,
        musteriAd: name,
        tarih: one.guncelleme,
      };
    }
    case 'teklifler': {
      const one = quote.read(id, fields, now);
      const { musteriId, musteriAd, tarih, malzemeler: kalemler } = one;
      const tutar = quoteNetTotal(one);
      return {
        tur: isRetailSale(one) ? 'Satış' : 'Teklif',
        baslik: joinNonBlankWithDot([quoteNumberLabel(one), musteriAd]),
        alt: joinNonBlankWithDot([formatDateLong(tarih), formatLira(tutar)]),
        iptal: one.durum === 'iptal',
        ...{ musteriId, musteriAd, tarih, tutar, kalemler },
      };
    }
    case 'isler': {
      const one = job.read(id, fields, now);
      const { musteriId, musteriAd, tarih, malzemeler: kalemler } = one;
      const tutar = jobTotal(one);
      return {
        tur: one.formNo ? 'Servis formu' : 'İş kaydı',
        baslik: joinNonBlankWithDot([formLabel(one.formNo), jobWorkSummary(one)]),
        alt: joinNonBlankWithDot([formatDateLong(tarih), formatLira(tutar)]),
        iptal: one.iptal !== null,
        ...{ musteriId, musteriAd, tarih, tutar, kalemler },
      };
    }
    case 'randevular': {
      const one = appointment.read(id, fields, now);
      const { musteriId, musteriAd, zaman: tarih, aciklama, atananAd } = one;
      return {
        ...nothing,
        tur: one.formNo ? 'Servis formu' : appointmentKinds[one.tur],
        baslik: joinNonBlankWithDot([formLabel(one.formNo), musteriAd, aciklama]),
        alt: joinNonBlankWithDot([formatDateLong(tarih), atananAd]),
        iptal: one.durum === 'iptal',
        ...{ musteriId, musteriAd, tarih },
      };
    }
    case 'tahsilatlar': {
      const one = collection.read(id, fields, now);
      const { musteriId, musteriAd, tarih, tutar, yontem } = one;
      return {
        ...nothing,
        tur: 'Tahsilat',
        baslik: joinNonBlankWithDot([formatLira(tutar), yontem]),
        alt: formatDateLong(tarih),
        iptal: one.iptal !== null,
        ...{ musteriId, musteriAd, tarih, tutar },
      };
    }
  }
}

export const describedLines = (lines: readonly LineItem[]) =>
  lines.map((line) => ({
    ad: line.ad,
    miktar: formatQuantityWithUnit(line.birim, line.miktar),
    tutar: lineAmount(line),
  }));
