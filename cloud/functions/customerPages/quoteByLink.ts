import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { contractSellerName, fillContractTemplate } from '#/model/contractText';
import { customerLink } from '#/model/customerLink';
import { isSellersOwnVersion } from '#/model/isSellersOwnVersion';
import { hasPriceRunOut, type QuoteRecord, quote } from '#/model/quote';
import { quoteSignature } from '#/model/quoteSignature';
import { sellsHere } from '#/model/rights';
import { savedSignature } from '#/model/savedSignature';
import { readUserProfile, type UserRecord } from '#/model/user';
import type { Write } from '#/model/writes';
import { countAttempt } from '#cloud/functions/attempts';
import type { Cloud } from '#cloud/functions/cloud';
import { findByKey } from '#cloud/functions/customerPages/findByKey';
import { offerMark } from '#cloud/functions/customerPages/quotePage';
import { inTransaction, type Outcome } from '#cloud/functions/outcome';
import { whyNoLink } from '#cloud/functions/quotes/customerLinkKey';
import { prospectNoMore } from '#cloud/functions/quotes/prospectNoMore';
import type { Reader } from '#cloud/functions/reader';

/** What the customer sends: his answer, and with a yes his name and signature. */
export interface CustomerAnswer {
  answer: 'kabul' | 'ara' | 'ret';
  name: string;
  note: string;
  /** PNG in Base64, or "". */
  signature: string;
  /** Of the offer that he had before him. */
  mark: string;
}

/** Each is told to seller and owner. Within ten minutes nobody changes his mind more often. */
const mostAnswers = 20;
/** Milliseconds in which a page that is loaded again and again counts as opened once. */
const oneOpening = 10_000;

const mostWords = 3000;
/** Who asks for a call again still waits for an answer to what he wrote; his browser's way back sends that again. */
const withEarlierWords = (earlier: string, words: string) =>
  ` · ${earlier} · `.includes(` · ${words} · `)
    ? earlier
    : joinNonBlankWithDot([earlier, words]).slice(-mostWords);

/**
 * The quote behind a customer's address, as the public web page would reach it. Undefined for an unknown key and
 * for a quote that was withdrawn.
 */
export async function openQuoteByLink(cloud: Pick<Cloud, 'database' | 'fieldValues' | 'now'>, key: string) {
  const { now } = cloud;
  const found = await findByKey(cloud.database, 'musteriLinkleri', 'anahtar', key);
  if (!found) return undefined;
  const { path } = found.ref;
  const [, businessId, , quoteId] = path.split('/') as [string, string, string, string];
  const root = `users/${businessId}`;

  async function readAll(read: Reader) {
    const owner = await read.document(root);
    const one = await read.record(quote, `${root}/teklifler/${quoteId}`);
    const link = await read.record(customerLink, path);
    if (!owner || !one || !link) return undefined;
    const business = readUserProfile(businessId, owner);
    if (whyNoLink(one, business.isletme)) return undefined;
    // Whoever has left signs nothing more for the firm.
    const signs = !business.isletme || sellsHere(business, one.hazirlayanUid);
    const sellerUid = (signs && one.hazirlayanUid) || businessId;
    const seller = (await read.document(`users/${sellerUid}`)) ?? owner;
    const sellerName = contractSellerName(readUserProfile(sellerUid, seller), business);
    return {
      business,
      quote: one,
      link,
      sellerUid,
      sellerName,
      // After a yes without a signature there is none yet: it is signed face to face.
      contract:
        one.sozlesme?.metin || (one.musteriOnay ? '' : fillContractTemplate(business, one, sellerName, now)),
      hasRunOut: hasPriceRunOut(one, now),
    };
  }

  return {
    /** Whom to call about a quote that was withdrawn. */
    async business() {
      const { owner } = await inTransaction(cloud, async (read) => ({ owner: await read.document(root) }));
      return owner && readUserProfile(businessId, owner);
    },

    /** For the page. Counted is only what the customer himself sees. */
    async open({ isSeen }: { isSeen: boolean }) {
      const { all } = await inTransaction(cloud, async (read) => {
        const all = await readAll(read);
        if (!all || !isSeen) return { all };
        const { ilkAcilis, sonAcilis, acilisSayisi } = all.link;
        if (sonAcilis && now.getTime() - sonAcilis.getTime() < oneOpening) return { all };
        const update = { ilkAcilis: ilkAcilis ?? now, sonAcilis: now, acilisSayisi: acilisSayisi + 1 };
        return { all, writes: [{ path, update }] };
      });
      return all;
    },

    /**
     * Changes nothing when there is nothing left to answer: a yes is final. Nor is one taken for a price that holds no
     * longer, or for another offer than he has read, for a draft may change while its page stands open. Refuses who goes
     * on and on without buying.
     */
    answer: ({ answer, name, note, signature, mark }: CustomerAnswer) =>
      inTransaction(cloud, async (read): Promise<Outcome & { hasChanged?: boolean }> => {
        const all = await readAll(read);
        if (!all || all.quote.musteriOnay) return {};
        if (answer === 'kabul' && all.hasRunOut) return {};
        if (answer === 'kabul' && mark !== offerMark(all.business, all.quote)) return { hasChanged: true };
        // What stands beside a yes goes to the technician, and the bargaining before it is none of his business.
        const cevapNotu = answer === 'kabul' ? note : withEarlierWords(all.link.cevapNotu, note);
        const update = { cevap: answer, cevapTarihi: now, cevapNotu };
        const writes: Write[] = [{ path, update }];
        if (answer !== 'kabul') writes.push(await countAttempt(`cevap ${path}`, mostAnswers, read, cloud));
        const quotePath = `${root}/teklifler/${quoteId}`;
        // Whoever had said no has thought better of it: among the refused ones nobody would see his answer.
        const durum = all.quote.durum === 'ret' && answer !== 'ret' ? 'gonderildi' : all.quote.durum;
        // Among the quotes whose customer is to be called today.
        if (answer !== 'kabul' && durum === 'gonderildi') {
          writes.push({ path: quotePath, update: { durum, kararTarihi: now, musteriCevap: answer } });
        }
        if (answer === 'kabul') {
          const musteriOnay = { imza: signature, ad: name, tarih: now, kaynak: 'link' };
          const sozlesme = {
            metin: all.contract,
            musteriImza: signature,
            ...(await firmSignature(all, read)),
            musteriAd: name,
            tarih: now,
            kaynak: 'link' as const,
            satisciTarih: null,
          };
          const signsContract = all.contract.trim() !== '' && signature !== '' && !all.quote.sozlesme;
          const signed = signsContract ? { sozlesme: quoteSignature.write(sozlesme) } : {};
          writes.push({
            path: quotePath,
            update: { musteriOnay, ...signed, durum },
          });
          writes.push(...(await prospectNoMore(all.quote, root, read)));
        }
        return { writes };
      }),
  };

  /** Under a price that the seller didn't write, or where he has drawn none, the owner signs with his own name. */
  async function firmSignature(
    all: { business: UserRecord; quote: QuoteRecord; sellerUid: string; sellerName: string },
    read: Reader,
  ) {
    const { business, sellerUid, sellerName } = all;
    const signers = [
      ...(isSellersOwnVersion(all.quote, business) ? [[sellerUid, sellerName] as const] : []),
      [businessId, contractSellerName(business, business)] as const,
    ];
    for (const [uid, satisciAd] of signers) {
      const saved = await read.record(savedSignature, `${root}/imzalar/${uid}`);
      if (saved?.png) return { satisciImza: saved.png, satisciAd };
    }
    return { satisciImza: '', satisciAd: sellerName };
  }
}
