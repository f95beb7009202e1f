import { isSameDay } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { cashHandover } from '#/model/cashCustody';
import { cashMovement } from '#/model/cashMovement';
import { type CustomerLinkRecord, customerLink } from '#/model/customerLink';
import { materialRequest } from '#/model/materialRequest';
import { purchase } from '#/model/purchase';
import { quote } from '#/model/quote';
import type { RecordKind, RecordOf, Shape } from '#/model/record';
import { staffMovement } from '#/model/staffMovement';
import { stockCard } from '#/model/stockCard';
import { stockCount } from '#/model/stockCount';
import { supplier } from '#/model/supplier';
import { supplierMovement } from '#/model/supplierMovement';
import type { UserRecord } from '#/model/user';
import { type Change, changeOf, turnedInto } from '#cloud/functions/change';
import type { Message } from '#cloud/functions/cloud';
import { materialMessages } from '#cloud/functions/notify/materialMessages';
import {
  cashMessages,
  handoverMessages,
  staffMessages,
  supplierMessages,
  supplierPaymentMessages,
} from '#cloud/functions/notify/moneyMessages';
import { countMessages, newCardMessages, purchaseMessages } from '#cloud/functions/notify/stockMessages';
import { tell } from '#cloud/functions/notify/tell';
import { visitMessages } from '#cloud/functions/notify/visitMessages';
import { readBusiness } from '#cloud/functions/readBusiness';
import { type Trigger, trigger } from '#cloud/functions/trigger';

const messagesOf = <S extends Shape>(
  collection: string,
  kind: RecordKind<S>,
  messagesFor: (change: Change<RecordOf<RecordKind<S>>>, business: UserRecord) => Message[],
): Trigger =>
  trigger({
    name: `haber_${collection}`,
    documents: `users/{business}/${collection}/{id}`,
    // A message that is asked for twice has one name, and goes out once.
    repeats: 'anew',
    async run(event, read, { now }) {
      const change = changeOf(kind, event, now);
      const business = change && (await readBusiness(event.business, read));
      return business && { messages: messagesFor(change, business) };
    },
  });

/** Push messages about what others have done. Those about quotes wait until the rules have looked at them. */
export const teamMessages: Trigger[] = [
  messagesOf('randevular', appointment, visitMessages),
  messagesOf('malzemeTalepleri', materialRequest, materialMessages),
  messagesOf('satinAlmalar', purchase, purchaseMessages),
  messagesOf('sayimlar', stockCount, countMessages),
  messagesOf('stok', stockCard, newCardMessages),
  messagesOf('kasa', cashMovement, cashMessages),
  messagesOf('tedarikciler', supplier, supplierMessages),
  messagesOf('tedarikciHareketleri', supplierMovement, supplierPaymentMessages),
  messagesOf('nakitTeslimleri', cashHandover, handoverMessages),
  messagesOf('personelHareketleri', staffMovement, staffMessages),

  trigger({
    name: 'haber_musteriLinkleri',
    documents: 'users/{business}/musteriLinkleri/{id}',
    repeats: 'anew',
    async run(event, read, { now }) {
      const change = changeOf(customerLink, event, now);
      const answer = change && (turnedInto(change, 'cevap') || answeredAgain(change));
      if (!answer) return undefined;
      const { business, documentId } = event;
      const one = await read.record(quote, `users/${business}/teklifler/${documentId}`);
      if (!one) return undefined;
      const said = { kabul: 'onayladı', ara: 'aranmak istiyor', ret: 'istemiyor' }[answer];
      const body = `${one.musteriAd} · ${said}`;
      return {
        messages: tell([one.hazirlayanUid, business], 'Müşteriden yanıt var', body, `teklif:${documentId}`),
      };
    },
  }),
];

/** Who asks for a call once more on another day is still waiting for it. */
function answeredAgain({ before, after }: Change<CustomerLinkRecord>) {
  const [last, now] = [before?.cevapTarihi, after.cevapTarihi];
  return last && now && !isSameDay(last, now) ? after.cevap : '';
}
