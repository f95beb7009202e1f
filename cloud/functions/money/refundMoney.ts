import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { cashMovement } from '#/model/cashMovement';
import { customer, customerDisplayName } from '#/model/customer';
import { job } from '#/model/job';
import { quote, quoteNumberLabel } from '#/model/quote';
import { refundedTotal } from '#/model/refund';
import { authorLabel } from '#/model/rights';
import type { Fields } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import type { Caller } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';

/** Gives money back on a cancelled sale or job, out of the cash desk. */
export const refundMoney = callable({
  name: 'parayiIadeEt',
  seconds: 30,
  arguments: {
    teklifId: given.optional(given.id),
    isId: given.optional(given.id),
    tutar: given.whole,
    sebep: given.textUpTo(400),
  },
  may: ({ rights, business }) => rights.usesCashDesk || !business.isletme,
  async run({ args: { teklifId, isId, tutar, sebep }, caller, cloud }, read) {
    if (!teklifId === !isId) throw refusals.badRequest();
    if (teklifId && !caller.rights.usesCashDesk) throw refusals.noRight();
    const found = teklifId
      ? await saleToRefund(teklifId, caller, read)
      : await jobToRefund(isId!, caller, read);
    if (!found.isCancelled) {
      throw new Refusal('failed-precondition', 'İptal edilmemiş kaydın parası iade edilmez.');
    }
    if (tutar < 1) throw new Refusal('invalid-argument', 'İade tutarını yaz.');
    if (!sebep.trim()) throw new Refusal('invalid-argument', 'İade sebebini yaz.');
    if (tutar > found.refundable) {
      const most = formatLira(Math.max(found.refundable, 0));
      throw new Refusal('failed-precondition', `En çok ${most} iade edilebilir.`);
    }

    const { now, database } = cloud;
    const eden = authorLabel(caller.person, caller.business);
    const kasaId = database.collection(`${caller.root}/kasa`).doc().id;
    const entry = { tutar, sebep: sebep.trim(), eden, tarih: now, iptal: false, kasaId };
    const expense = cashMovement.whole({
      gider: true,
      tutar,
      kategori: 'Müşteriye iade',
      aciklama: found.about,
      tarih: now,
      odendi: null,
      kaynak: found.source,
      kaynakId: found.id,
      giren: eden,
      iptal: null,
    });
    const iadeEdilen = found.refunded + tutar;
    const update: Fields = { iadeler: [...found.entries, entry], iadeEdilen, ...found.paidAfter(tutar) };
    return {
      writes: [
        { path: found.path, update },
        { path: `${caller.root}/kasa/${kasaId}`, set: expense },
      ],
      answer: { iadeEdilen, kalan: found.refundable - tutar, kasaya: true },
    };
  },
});

/** The stored entries, with every key that older ones have. */
const entriesOf = ({ iadeler }: Fields): unknown[] => (Array.isArray(iadeler) ? iadeler : []);

/** What is refunded on a sale leaves its paid sum … */
async function saleToRefund(id: string, { root }: Caller, read: Reader) {
  const path = `${root}/teklifler/${id}`;
  const fields = await read.document(path);
  const sale = await read.record(quote, path);
  if (!fields || !sale) throw refusals.notFound();
  return {
    id,
    path,
    source: 'iadeSatis',
    entries: entriesOf(fields),
    isCancelled: sale.durum === 'iptal',
    refundable: sale.odenen,
    refunded: sale.iadeEdilen,
    about: joinNonBlankWithDot([quoteNumberLabel(sale), sale.musteriAd]),
    paidAfter: (amount: number): Fields => ({ odenen: sale.odenen - amount }),
  };
}

/** … and stands beside it on a job. */
async function jobToRefund(id: string, { root }: Caller, read: Reader) {
  const path = `${root}/isler/${id}`;
  const fields = await read.document(path);
  const one = await read.record(job, path);
  if (!fields || !one) throw refusals.notFound();
  const buyer = one.musteriId
    ? await read.record(customer, `${root}/musteriler/${one.musteriId}`)
    : undefined;
  const refunded = refundedTotal(one);
  return {
    id,
    path,
    source: 'iade',
    entries: entriesOf(fields),
    isCancelled: one.iptal !== null,
    refundable: one.odenen - refunded,
    refunded,
    about: joinNonBlankWithDot(['İş', buyer ? customerDisplayName(buyer) : one.musteriAd]),
    paidAfter: (): Fields => ({}),
  };
}
