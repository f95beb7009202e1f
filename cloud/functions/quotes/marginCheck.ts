import { createHash } from 'node:crypto';
import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { costSummary } from '#/model/costSummary';
import { isMap } from '#/model/record';
import { offeredCostOf } from '#/model/stockCard';
import { vatChoiceOf } from '#/model/user';
import { costBesidePrice } from '#/model/vat';
import type { Write } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import type { Caller } from '#cloud/functions/caller';
import type { Cloud } from '#cloud/functions/cloud';
import { given } from '#cloud/functions/given';
import { readOwnQuote } from '#cloud/functions/quotes/readOwnQuote';
import { readBusiness } from '#cloud/functions/readBusiness';
import type { Reader } from '#cloud/functions/reader';
import { refusals } from '#cloud/functions/refusal';
import { readUnitCosts } from '#cloud/functions/stock/unitCosts';

/** Tells people who may not see costs whether a price loses money, and never by how much. */
export const marginCheck = callable({
  name: 'teklifMarji',
  seconds: 60,
  arguments: {
    tutar: given.whole,
    teklifId: given.optional(given.id),
    kalemler: given.optional(given.listOf(given.map({ stokId: given.id, miktar: given.decimal }))),
  },
  may: ({ rights }) => rights.approvesQuotes,
  repeats: 'anew',
  async run({ args: { tutar, teklifId, kalemler = [] }, caller, cloud }, read) {
    const { root } = caller;
    const book = await countQuestion(JSON.stringify([teklifId, kalemler, tutar]), caller, read, cloud);
    const business = (await readBusiness(caller.business.id, read)) ?? caller.business;
    const offer = teklifId ? await readOwnQuote(teklifId, caller, read) : undefined;
    const entered = offer
      ? ((await read.record(costSummary, `${root}/teklifMaliyetleri/${offer.id}`))?.toplam ?? 0)
      : await costOfLines(kalemler, root, read);
    const cost = costBesidePrice(entered, vatChoiceOf(offer ?? business, business), business);
    const durum = marginVerdict(tutar, cost, business.marjUyari);
    // The limit is the owner's setting: an approver learns it where it concerns him.
    return { writes: [book], answer: { durum, sinir: durum === 'marj' ? business.marjUyari : 0 } };
  },
});

/** "zarar" below the cost, "marj" when less than the wished share of the price remains. */
export function marginVerdict(price: number, cost: number, wishedPercent: number): 'yok' | 'zarar' | 'marj' {
  if (cost < 1) return 'yok';
  if (price < cost) return 'zarar';
  return (price - cost) * 100 < wishedPercent * price ? 'marj' : 'yok';
}

async function costOfLines(lines: { stokId: string; miktar: number }[], root: string, read: Reader) {
  const costOf = await readUnitCosts(
    lines.map((line) => line.stokId),
    root,
    read,
    offeredCostOf,
  );
  return sumOf(lines, (line) => roundAwayFromZero(line.miktar * costOf(line.stokId)));
}

const hour = 3600_000;
const mostQuestions = 300;

/**
 * The answer changes exactly at the cost, so who asks often enough finds it. An editor asks for all lines again
 * when one has changed: the same question counts once.
 */
async function countQuestion(
  question: string,
  { uid }: Caller,
  read: Reader,
  { now }: Cloud,
): Promise<Write> {
  const path = `denemeler/marj_${uid}`;
  const asked = (await read.document(path))?.sorular;
  const recent = Object.entries(isMap(asked) ? asked : {}).filter(
    ([, time]) => (time as number) > now.getTime() - hour,
  );
  const key = createHash('sha256').update(question).digest('hex').slice(0, 16);
  const sorular = { ...Object.fromEntries(recent), [key]: now.getTime() };
  if (Object.keys(sorular).length > mostQuestions) throw refusals.tooOften();
  return { path, set: { sorular, son: now } };
}
