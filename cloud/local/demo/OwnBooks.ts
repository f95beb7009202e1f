import { addDays, atTime, clockOf } from '#/kit/text/calendar';
import { clamp } from '#/kit/text/clamp';
import { type AppointmentRecord, appointment, appointmentToMap, customerOnVisit } from '#/model/appointment';
import { collection, collectionToMap, type PaymentMethod } from '#/model/collection';
import { type CustomerRecord, customer } from '#/model/customer';
import { type QuoteRecord, quote, quoteToMap } from '#/model/quote';
import type { Fields } from '#/model/writes';

interface Payment {
  amount: number;
  method: PaymentMethod;
  on: Date;
}

/** The books of somebody who works alone, as his phone would have written them. */
export class OwnBooks {
  /** By path below his account. */
  readonly documents: { [path: string]: Fields } = {};

  constructor(
    private readonly now: Date,
    private readonly account: { uid: string; firm: string },
  ) {}

  /** `days` from today; below 0 is past. */
  day(days: number, hour: number): Date {
    return atTime(addDays(this.now, days), hour);
  }

  /** Today, and still ahead unless the demo is made late in the evening. */
  later(hours: number): Date {
    return this.day(0, clamp(clockOf(this.now).hour, 8, 19) + hours);
  }

  meet(id: string, since: Date, known: Partial<CustomerRecord>): CustomerRecord {
    const one = { ...customer.read(id, {}, since), ...known };
    this.touch(one, since);
    return one;
  }

  touch(one: CustomerRecord, on: Date, lastJob?: Date): void {
    one.guncelleme = on;
    if (lastJob) one.sonIs = lastJob;
    this.documents[`musteriler/${one.id}`] = customer.whole(one);
  }

  visit(id: string, whom: CustomerRecord, plan: Partial<AppointmentRecord>): void {
    const about = { musteriId: whom.id, ...customerOnVisit(whom), sure: 60 };
    const one = { ...appointment.read(id, {}, this.now), ...about, ...plan };
    this.documents[`randevular/${id}`] = appointmentToMap(one);
  }

  offer(whom: CustomerRecord, content: Partial<QuoteRecord> & { no: number; tarih: Date }): string {
    const id = `teklif${content.no}`;
    const by = { hazirlayanUid: this.account.uid, yapan: this.account.firm };
    const about = { musteriId: whom.id, musteriAd: whom.ad } as const;
    const terms = { durum: 'gonderildi', gecerlilikGun: 15, fiyatKdv: 'yok' } as const;
    const one: QuoteRecord = { ...quote.read(id, {}, content.tarih), ...by, ...about, ...terms, ...content };
    this.documents[`teklifler/${id}`] = quoteToMap(one);
    this.touch(whom, one.tarih);
    return id;
  }

  /** Money for a job or a sale. */
  take(whom: CustomerRecord, what: { isId: string } | { teklifId: string }, payment: Payment): void {
    const { amount: tutar, method: yontem, on } = payment;
    const id = `odeme_${Object.values(what)[0]}`;
    const about = { musteriId: whom.id, musteriAd: whom.ad, tutar, yontem };
    const one = { ...collection.read(id, {}, on), ...what, ...about };
    this.documents[`tahsilatlar/${id}`] = collectionToMap(one, this.account.firm);
  }
}
