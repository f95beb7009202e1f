import { within } from '#/data/cloudFailure';
import { type FieldFilter, readList, readOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { type CashMovementRecord, wholesalerPaymentCategory } from '#/model/cashMovement';
import { mayPayStaffMember } from '#/model/rights';
import { supplierMovement } from '#/model/supplierMovement';
import type { Fields } from '#/model/writes';

/** Money that left the desk for one person or wholesaler stands in his account too. */
export interface PaymentKind {
  collection: string;
  /** For the question: what is cancelled with the entry. */
  alsoCancelled: string;
  /** Names the write should it fail. */
  label: string;
  /** What else changes in the cancelled payment. */
  more?: Fields;
  /** Names the person who was paid. */
  person?: string;
}

const kinds: Record<string, PaymentKind> = {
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
  usta: {
    collection: 'ustaOdemeleri',
    alsoCancelled: 'Ustanın hak ediş ödemesi de',
    label: 'Usta ödemesinin iptali',
    person: 'ustaUid',
  },
  prim: {
    collection: 'primOdemeleri',
    alsoCancelled: 'Satışçının prim ödemesi de',
    label: 'Prim ödemesinin iptali',
    person: 'satisciUid',
  },
};
const wholesalerPayment: PaymentKind = {
  collection: 'tedarikciHareketleri',
  alsoCancelled: 'Toptancının carisindeki ödeme de',
  label: 'Toptancı ödemesinin iptali',
};

/** Undefined for an entry that stands alone. */
export function paymentKindOf({ kaynak, gider, kategori }: CashMovementRecord): PaymentKind | undefined {
  if (kaynak) return kinds[kaynak];
  return gider && kategori === wholesalerPaymentCategory ? wholesalerPayment : undefined;
}

/**
 * The path of the payment; undefined when there is none. Entries of salaries and staff accounts name theirs. The
 * others are named by it, which only the server knows for certain: this fails without a connection.
 */
export async function findPaymentBehind(
  repository: DataRepository,
  entry: CashMovementRecord,
  kind: PaymentKind,
): Promise<string | undefined> {
  const { collection } = kind;
  if (kind === kinds.personel || kind === kinds.maas)
    return entry.kaynakId ? repository.path(collection, entry.kaynakId) : undefined;

  // All that is needed of any payment is its amount and its entry in the desk.
  const paymentsWith = (filter: FieldFilter) =>
    within(
      8,
      readList({ path: repository.path(collection), filters: [filter] }, supplierMovement.read, 'server'),
    );
  let [payment] = await paymentsWith(['kasaId', '==', entry.id]);
  if (!payment && kind === wholesalerPayment) {
    // Former versions linked the two only by writing them at the same moment.
    const written = await paymentsWith(['tarih', '==', entry.tarih]);
    payment = written.find((one) => one.tur === 'odeme' && !one.kasaId && one.tutar === entry.tutar);
  }
  return payment && repository.path(collection, payment.id);
}

/** Whoever keeps the books can't take back what he himself was paid. Without a connection the server decides. */
export async function mayTakeBack(
  { person }: DataRepository,
  path: string,
  kind: PaymentKind,
): Promise<boolean> {
  if (!kind.person) return true;
  const paidTo = await within(
    6,
    readOne(path, (_, fields) => fields[kind.person!]),
  ).catch(() => null);
  return typeof paidTo !== 'string' || mayPayStaffMember(person, paidTo);
}
