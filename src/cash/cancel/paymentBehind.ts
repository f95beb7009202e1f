import { within } from '#/data/cloudFailure';
import { type FieldFilter, readList, readOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import type { Page } from '#/kit/pages/page';
import { type CashMovementRecord, wholesalerPaymentCategory } from '#/model/cashMovement';
import type { CollectionName } from '#/model/collections';
import { mayPayStaffMember } from '#/model/rights';
import { supplierMovement } from '#/model/supplierMovement';
import type { Fields } from '#/model/writes';
import { commissionsPage, technicianEarningsPage } from '#/payroll/pages';
import { wholesalersPage } from '#/purchasing/pages';

/** Money that left the desk for an employee stands in his account too, and is cancelled there with it. */
export interface StaffPayment {
  collection: CollectionName;
  /** For the question: what is cancelled with the entry. */
  alsoCancelled: string;
  /** Names the write should it fail. */
  label: string;
  /** What else changes in the cancelled payment. */
  more?: Fields;
  /** Names the person who was paid. */
  person: string;
}

const staffPayments: { [source: string]: StaffPayment } = {
  personel: {
    collection: 'personelHareketleri',
    alsoCancelled: 'Çalışanın carisindeki kayıt da',
    label: 'İptal',
    person: 'kisiUid',
    more: { etki: 0 },
  },
  maas: {
    collection: 'maasOdemeleri',
    alsoCancelled: 'Eski maaş ödemesi de',
    label: 'Maaş ödemesinin iptali',
    person: 'kisiId',
  },
};

export const staffPaymentOf = ({ kaynak }: CashMovementRecord) => staffPayments[kaynak];

/** Whoever keeps the books can't take back what he himself was paid. Without a connection the server decides. */
export async function mayTakeBack(
  { person }: DataRepository,
  path: string,
  payment: StaffPayment,
): Promise<boolean> {
  const paidTo = await within(
    6,
    readOne(path, (_, fields) => fields[payment.person]),
  ).catch(() => null);
  return typeof paidTo !== 'string' || mayPayStaffMember(person, paidTo);
}

/** Other payments are cancelled on a page of their own, and their expense in the desk with them. */
export interface PaymentPage {
  name: string;
  page: Page<object, void>;
  collection: CollectionName;
}

const commissions: PaymentPage = {
  name: 'Satışçı primi',
  page: commissionsPage,
  collection: 'primOdemeleri',
};
const earnings: PaymentPage = { name: 'Hak ediş', page: technicianEarningsPage, collection: 'ustaOdemeleri' };
const wholesalers: PaymentPage = {
  name: 'Toptancılar',
  page: wholesalersPage,
  collection: 'tedarikciHareketleri',
};

/** Where this expense came from. */
export function paymentPageOf({ kaynak, gider, kategori }: CashMovementRecord): PaymentPage | undefined {
  if (kaynak === 'prim') return commissions;
  if (kaynak === 'usta') return earnings;
  return !kaynak && gider && kategori === wholesalerPaymentCategory ? wholesalers : undefined;
}

/** An expense whose payment is gone is cancelled in the desk like any other. */
export async function hasPaymentBehind(
  repository: DataRepository,
  entry: CashMovementRecord,
  { collection }: PaymentPage,
): Promise<boolean> {
  const path = repository.path(collection);
  // All that is needed of any payment is its amount, its entry in the desk and whether it stands.
  const paymentsWith = (filter: FieldFilter) =>
    within(8, readList({ path, filters: [filter] }, supplierMovement.read, 'server'));
  try {
    let payments = await paymentsWith(['kasaId', '==', entry.id]);
    if (payments.length === 0 && collection === wholesalers.collection) {
      // Former versions linked the two only by writing them at the same moment.
      const written = await paymentsWith(['tarih', '==', entry.tarih]);
      payments = written.filter((one) => one.tur === 'odeme' && !one.kasaId && one.tutar === entry.tutar);
    }
    return payments.some((one) => !one.iptal);
  } catch {
    // Nobody knows without a connection, and the payment's own page is right in either case.
    return true;
  }
}
