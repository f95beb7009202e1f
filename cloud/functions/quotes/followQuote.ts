import { customerLink } from '#/model/customerLink';
import { lineItem } from '#/model/lineItem';
import { materialRequest } from '#/model/materialRequest';
import { isHeldForApproval, type QuoteRecord, quote, quoteNetTotal } from '#/model/quote';
import type { Fields, Write } from '#/model/writes';
import { changeOf } from '#cloud/functions/change';
import { quoteMessages } from '#cloud/functions/notify/quoteMessages';
import { countedNumber } from '#cloud/functions/numbers/missingNumber';
import { isApprovedUnseen } from '#cloud/functions/quotes/approvedUnseen';
import { automaticApproval } from '#cloud/functions/quotes/automaticApproval';
import { withoutDay } from '#cloud/functions/quotes/counterSalesNeedNoDay';
import { prospectNoMore } from '#cloud/functions/quotes/prospectNoMore';
import { quoteCosts } from '#cloud/functions/quotes/quoteCosts';
import { quotedMeeting, quotedSurveys, surveysWithoutQuote } from '#cloud/functions/quotes/quotedSurveys';
import { freeRevision, missingQuoteNumber } from '#cloud/functions/quotes/quoteNumber';
import { readBusiness } from '#cloud/functions/readBusiness';
import type { Reader } from '#cloud/functions/reader';
import { trigger } from '#cloud/functions/trigger';

/** What follows from a saved quote or sale: its number, its approval, its costs, and the records beside it. */
export const followQuote = trigger({
  name: 'teklifIzle',
  documents: 'users/{business}/teklifler/{id}',
  async run(event, read, { now }) {
    const { path, business: uid, documentId, before, after } = event;
    const root = `users/${uid}`;
    const one = await read.record(quote, path);
    if (!one) {
      const writes = await forgetQuote(documentId, before, root, read);
      return writes.length > 0 ? { writes } : undefined;
    }
    const business = await readBusiness(uid, read);
    if (!business) return undefined;

    const fields: Fields = {
      ...(await automaticApproval(one, business, root, read)),
      ...(await withoutDay(one, path, read)),
    };
    const writes = await neighbours(one, before, root, read);
    if (business.isletme) {
      const number = await missingQuoteNumber(one, before, root, read);
      Object.assign(fields, number.fields);
      writes.push(...number.writes);
      const costs = await quoteCosts(one, before, after, root, read, now);
      // In the lines of older sales stands what nobody else knows, until it is moved.
      if (costs) {
        Object.assign(fields, withoutCosts(one));
        writes.push(...costs);
      }
      writes.push(...(await quotedSurveys(one, before, root, read)));
      const meeting = await quotedMeeting(one, before, root, read, now);
      Object.assign(fields, meeting.fields);
      writes.push(...meeting.writes);
    } else if (one.revizyon === 0) {
      const numbers = { now: one.no, before: before?.no, isSent: one.durum !== 'taslak' };
      const counted = await countedNumber('teklif', one.id, numbers, root, read);
      if (counted.number) fields.no = counted.number;
      writes.push(...counted.writes);
    }
    Object.assign(fields, await freeRevision({ ...one, ...fields }, before, root, read));
    // Its link had gone out before anybody said so. Lists of open quotes begin with what was sent.
    if (one.durum === 'taslak' && one.musteriOnay && !isHeldForApproval(one)) fields.durum = 'gonderildi';
    const change = changeOf(quote, event, now);
    const isUnseen = change !== undefined && business.isletme && isApprovedUnseen(change, after?.toplam);
    if (isUnseen && one.onay === 'onaylandi') {
      // Back to where it can be decided on.
      const durum = one.durum === 'gonderildi' ? 'taslak' : one.durum;
      Object.assign(fields, { onay: 'bekliyor', durum, toplam: quoteNetTotal(one) });
    }
    if (Object.keys(fields).length > 0) writes.push({ path, update: fields });

    const needsApproval = one.onay === 'bekliyor' && !('onay' in fields);
    const isNews = change !== undefined && business.isletme && !isUnseen;
    const messages = isNews ? quoteMessages(change, business, needsApproval) : [];
    return writes.length + messages.length > 0 ? { writes, messages } : undefined;
  },
});

/** The whole team reads the lines, and not everybody may know what they cost. */
const withoutCosts = ({ malzemeler }: QuoteRecord): Fields =>
  malzemeler.some((line) => line.birimMaliyet !== 0)
    ? { malzemeler: malzemeler.map((line) => lineItem.write({ ...line, birimMaliyet: 0 })) }
    : {};

async function neighbours(
  one: QuoteRecord,
  before: Fields | undefined,
  root: string,
  read: Reader,
): Promise<Write[]> {
  if (before?.durum === one.durum) return [];
  if (one.durum === 'kabul') return prospectNoMore(one, root, read);
  if (one.durum === 'iptal') {
    const requests = await read.records(materialRequest, `${root}/malzemeTalepleri`, (all) =>
      all.where('teklifId', '==', one.id),
    );
    // What was handed over goes back into the stock with that.
    const handOvers = requests
      .filter(({ tur, durum }) => tur === 'satis' && durum !== 'iptal')
      .map(({ id }): Write => ({ path: `${root}/malzemeTalepleri/${id}`, update: { durum: 'iptal' } }));
    const neverWentOut =
      before?.durum === 'taslak' &&
      !one.musteriOnay &&
      !(await read.record(customerLink, `${root}/musteriLinkleri/${one.id}`))?.ilkAcilis;
    return neverWentOut
      ? [...handOvers, ...(await reopenReplaced(one.id, one.oncekiId, root, read))]
      : handOvers;
  }
  return [];
}

/** Whoever thinks better of a new version still has the offer that its customer knows. */
async function reopenReplaced(id: string, replacedId: unknown, root: string, read: Reader): Promise<Write[]> {
  const path = `${root}/teklifler/${replacedId}`;
  const replaced = replacedId ? await read.record(quote, path) : undefined;
  return replaced?.durum === 'revize' && replaced.sonrakiId === id
    ? [{ path, update: { durum: 'gonderildi', sonrakiId: null } }]
    : [];
}

async function forgetQuote(
  id: string,
  before: Fields | undefined,
  root: string,
  read: Reader,
): Promise<Write[]> {
  const writes = await surveysWithoutQuote(id, root, read);
  writes.push(...(await reopenReplaced(id, before?.oncekiId, root, read)));
  for (const beside of [`${root}/teklifMaliyetleri/${id}`, `${root}/musteriLinkleri/${id}`]) {
    if (await read.document(beside)) writes.push({ path: beside, delete: true });
  }
  return writes;
}
