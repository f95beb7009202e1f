import { appointment } from '#/model/appointment';
import { cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import type { CollectionName } from '#/model/collections';
import { job } from '#/model/job';
import { materialRequest } from '#/model/materialRequest';
import { purchase } from '#/model/purchase';
import { quote } from '#/model/quote';
import type { RecordKind, RecordOf, Shape } from '#/model/record';
import { staffMovement } from '#/model/staffMovement';
import { stockCard } from '#/model/stockCard';
import { stockCount } from '#/model/stockCount';
import { supplier } from '#/model/supplier';
import { supplierMovement } from '#/model/supplierMovement';
import { isEmployeeUser, readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';
import { type Change, changeOf } from '#cloud/functions/change';
import { deletionStep } from '#cloud/functions/log/deletionStep';
import { logSteps } from '#cloud/functions/log/logSteps';
import { materialSteps } from '#cloud/functions/log/materialSteps';
import {
  cashSteps,
  collectionSteps,
  staffSteps,
  supplierPaymentSteps,
  supplierSteps,
} from '#cloud/functions/log/moneySteps';
import { acceptanceSteps, purchaseSteps } from '#cloud/functions/log/purchaseSteps';
import { quoteSteps } from '#cloud/functions/log/quoteSteps';
import type { Step } from '#cloud/functions/log/step';
import {
  purchasePriceStep,
  salePriceSteps,
  stockCardSteps,
  stockCountSteps,
} from '#cloud/functions/log/stockSteps';
import { signInSteps, teamSteps } from '#cloud/functions/log/teamSteps';
import { unrecordedPayment } from '#cloud/functions/log/unrecordedPayment';
import { jobSteps, visitSteps } from '#cloud/functions/log/visitSteps';
import type { Reader } from '#cloud/functions/reader';
import { type DocumentEvent, type Trigger, trigger } from '#cloud/functions/trigger';

type Describe = (event: DocumentEvent, read: Reader, now: Date) => Step[] | Promise<Step[]>;

/** For records whose steps can be told from the record alone. */
const of =
  <S extends Shape>(
    kind: RecordKind<S>,
    steps: (change: Change<RecordOf<RecordKind<S>>>) => Step[],
  ): Describe =>
  (event, _, now) => {
    const change = changeOf(kind, event, now);
    return change ? steps(change) : [];
  };

const describers = {
  randevular: of(appointment, visitSteps),
  malzemeTalepleri: of(materialRequest, (change) => [...materialSteps(change), ...acceptanceSteps(change)]),
  tahsilatlar: of(collection, collectionSteps),
  kasa: of(cashMovement, cashSteps),
  personelHareketleri: of(staffMovement, staffSteps),
  tedarikciler: of(supplier, supplierSteps),
  stok: of(stockCard, stockCardSteps),
  sayimlar: of(stockCount, stockCountSteps),
  satinAlmalar: of(purchase, purchaseSteps),
  musteriler: () => [],
  cihazlar: () => [],

  async teklifler(event, read, now) {
    const change = changeOf(quote, event, now);
    if (!change) return [];
    return [...quoteSteps(change), ...(await unrecordedPayment(change, 'teklifId', event.business, read))];
  },

  async isler(event, read, now) {
    const change = changeOf(job, event, now);
    if (!change) return [];
    return [...jobSteps(change), ...(await unrecordedPayment(change, 'isId', event.business, read))];
  },

  async tedarikciHareketleri(event, read, now) {
    const id = event.after?.tedarikciId;
    const seller = id ? await read.document(`users/${event.business}/tedarikciler/${id}`) : undefined;
    const steps = of(supplierMovement, (change) =>
      supplierPaymentSteps(change, `${seller?.ad ?? 'Toptancı'}`),
    );
    return steps(event, read, now);
  },

  async stokFiyatlari({ business, documentId, before, after }, read, now) {
    const card = await read.record(stockCard, `users/${business}/stok/${documentId}`);
    if (!card || !before || !after) return [];
    const price = (fields: Fields) => stockCard.read('', fields, now).satisFiyati;
    return salePriceSteps(card.ad, price(before), price(after));
  },

  async stokMaliyetleri({ business, documentId, before, after }, read, now) {
    if (typeof before?.alisFiyati !== 'number' || before.alisFiyati === after?.alisFiyati) return [];
    const card = await read.record(stockCard, `users/${business}/stok/${documentId}`);
    if (!card || isNow(card.sonHareket.an, now) || (await cameIn(documentId, business, read, now))) return [];
    return [purchasePriceStep(card.ad)];
  },
} satisfies { [collection in CollectionName]?: Describe };

/**
 * Goods were ordered or came in with that price, or their invoice did: nobody sat down and changed it. The event may be
 * late and the card moved on since, so what counts is written down at the event's own moment.
 */
async function cameIn(cardId: string, business: string, read: Reader, now: Date): Promise<boolean> {
  const writtenThen = (collection: string, time: string) =>
    read.list(`users/${business}/${collection}`, (all) =>
      all.where(time, '>', new Date(now.getTime() - 1000)).where(time, '<', new Date(now.getTime() + 1000)),
    );
  const movements = await writtenThen('stokHareketleri', 'tarih');
  // What lay there may have been given the new price: that is somebody's decision, too.
  const brought = movements.filter(({ fields }) => fields.tur !== 'maliyet');
  if (brought.some(({ fields }) => fields.stokId === cardId)) return true;
  const orders = await writtenThen('satinAlmalar', 'siparisTarihi');
  return orders.length > 0 || (await writtenThen('alisFaturalari', 'olusturma')).length > 0;
}
const isNow = (date: Date | null, now: Date) =>
  date !== null && Math.abs(date.getTime() - now.getTime()) < 1000;

const logOfCollection = ([name, describe]: [string, Describe]) =>
  trigger({
    name: `gecmis_${name}`,
    documents: `users/{business}/${name}/{id}`,
    // Each line has its own name: an event that comes twice writes the same line.
    repeats: 'anew',
    async run(event, read, { now }) {
      const { by, business, before, after, documentId } = event;
      if (!by) return undefined;
      const deletion = before && !after && deletionStep(name, documentId, before, now);
      const steps = deletion ? [deletion] : await describe(event, read, now);
      return { writes: await logSteps(business, event, steps, read, now) };
    },
  });

/** The team stands on the owner's document, and each member's sign-in on his own. */
const logOfTeam = trigger({
  name: 'gecmis_ekip',
  documents: 'users/{business}',
  repeats: 'anew',
  async run(event, read, { now }) {
    const { by, before, after, documentId } = event;
    if (!by || !before || !after) return undefined;
    const [earlier, later] = [readUserProfile(documentId, before), readUserProfile(documentId, after)];
    if (!isEmployeeUser(later)) {
      return { writes: await logSteps(documentId, event, teamSteps(earlier, later), read, now) };
    }
    const hasNewPassword = JSON.stringify(before.sifreYenilendi) !== JSON.stringify(after.sifreYenilendi);
    const steps = signInSteps(earlier, later, hasNewPassword);
    return { writes: await logSteps(later.isletmeUid, event, steps, read, now) };
  },
});

export const activityLog: Trigger[] = [...Object.entries(describers).map(logOfCollection), logOfTeam];
