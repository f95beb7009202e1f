import { cancellationMarkFields } from '#/model/cancellation';
import { collection } from '#/model/collection';
import { job, jobBalanceDue } from '#/model/job';
import { quote } from '#/model/quote';
import { quoteOwed } from '#/model/quoteBalance';
import { refundedTotal } from '#/model/refund';
import { authorLabel } from '#/model/rights';
import type { Write } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';
import { cancelToo } from '#cloud/functions/money/cancelled';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';

/** A customer's payment that was never made: it goes from its job or sale, and from wherever its money was. */
export const cancelCollection = callable({
  name: 'tahsilatIptal',
  seconds: 30,
  arguments: { tahsilatId: given.id, sebep: given.text },
  may: ({ rights }) => rights.usesCashDesk,
  async run({ args: { tahsilatId, sebep }, caller }, read) {
    const { root } = caller;
    const path = `${root}/tahsilatlar/${tahsilatId}`;
    const paid = await read.record(collection, path);
    if (!paid) throw refusals.notFound();
    const amount = paid.iptal ? 0 : paid.tutar;
    const { writes, left } = paid.isId
      ? await takeFromJob(`${root}/isler/${paid.isId}`, amount, read)
      : await takeFromSale(`${root}/teklifler/${paid.teklifId}`, amount, read);
    if (paid.iptal) return { answer: { kalan: left } };
    if (!sebep.trim()) throw new Refusal('invalid-argument', 'İptal sebebini yaz.');

    const eden = authorLabel(caller.person, caller.business);
    writes.push({ path, update: cancellationMarkFields(sebep, eden) });
    const custody = `${root}/nakitZimmet/${tahsilatId}`;
    if (await read.document(custody)) writes.push({ path: custody, update: { iptal: true } });
    const reason = { sebep: sebep.trim(), eden, tarih: null };
    writes.push(...(await cancelToo(`${root}/tedarikciHareketleri/pos_${tahsilatId}`, reason, read)));
    return { writes, answer: { kalan: left } };
  },
});

interface Taken {
  writes: Write[];
  /** What the customer owes afterwards. */
  left: number;
}

async function takeFromJob(path: string, amount: number, read: Reader): Promise<Taken> {
  const one = await read.record(job, path);
  if (!one) return { writes: [], left: 0 };
  const odenen = one.odenen - amount;
  if (amount > 0 && odenen < refundedTotal(one)) throw refundedAlready();
  const left = jobBalanceDue({ ...one, odenen });
  return { writes: amount > 0 ? [{ path, update: { odenen, kalan: left } }] : [], left };
}

async function takeFromSale(path: string, amount: number, read: Reader): Promise<Taken> {
  const one = await read.record(quote, path);
  if (!one) return { writes: [], left: 0 };
  const odenen = one.odenen - amount;
  if (amount > 0 && odenen < 0) throw refundedAlready();
  const left = one.durum === 'iptal' ? 0 : Math.max(quoteOwed({ ...one, odenen }) - odenen, 0);
  return { writes: amount > 0 ? [{ path, update: { odenen } }] : [], left };
}

const refundedAlready = () =>
  new Refusal(
    'failed-precondition',
    'Bu ödemenin bir kısmı müşteriye iade edilmiş; önce iadeyi kasadan iptal et.',
  );
