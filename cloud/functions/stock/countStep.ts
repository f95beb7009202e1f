/*
 * Takes a stock count through its steps: comparing the figures with the expected stock, collecting
 * reasons, approving, recounting or cancelling. Each call reads the count, derives the cards from
 * its line keys, checks the caller's right, and answers a repeated step without doing it again.
 * Otherwise the step returns writes and an answer. The comparison stores only differences; stock
 * changes solely in book, which asks at that moment what is still left to correct.
 */
import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { Answered } from '#/model/calls';
import { leastQuantity } from '#/model/materialLine';
import { authorLabel } from '#/model/rights';
import {
  canApproveCount,
  countBooksDirectly,
  countDifferenceReasons,
  countedLineCount,
  isCountingState,
  recountMissing,
  type StockCount,
  stockCount,
  thresholdExceeded,
} from '#/model/stockCount';
import type { UserRecord } from '#/model/user';
import { type Fields, removed, type Write } from '#/model/writes';
import { type Answer, type Call, callable } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';
import { readBusiness } from '#cloud/functions/readBusiness';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';
import { exactQuantity } from '#cloud/functions/stock/averageCost';
import { corrections, expectedQuantity, holderOf, readSince } from '#cloud/functions/stock/countComparison';
import { StockBook } from '#cloud/functions/stock/StockBook';

const steps = ['gonder', 'onayaGonder', 'onayla', 'yenidenSaydir', 'iptal'] as const;
/**
 * Derived from the list, so a step added there doesn't compile until results says where it leads.
 */
type Step = (typeof steps)[number];
type CountAnswer = Answer<Answered<'sayimIslem'>>;
type StepCall = Call<{ sayimId: string; islem: Step; yeniden: string[] | undefined }>;

/** Where a step leads. A step that is sent again finds the count there, and is answered as it was. */
const results: { [step in Step]: readonly StockCount['durum'][] } = {
  gonder: ['sebep', 'tamam'],
  onayaGonder: ['onayda', 'tamam'],
  onayla: ['tamam'],
  yenidenSaydir: ['yeniden'],
  iptal: ['iptal'],
};

/** Leads a count from the counted figures to the corrected stock. What should be there, only the server knows. */
export const countStep = callable({
  name: 'sayimIslem',
  seconds: 60,
  arguments: {
    sayimId: given.id,
    islem: given.oneOf(steps),
    yeniden: given.optional(given.listOf(given.textUpTo(200), 5000)),
  },
  // Who may do what depends on the count and its state, so the right can only be checked once the
  // count is read, in refuseUnlessMay.
  may: () => true,
  async run(call, read) {
    const { args, caller, cloud } = call;
    const { islem } = args;
    const found = await read.record(stockCount, `${caller.root}/sayimlar/${args.sayimId}`);
    if (!found) throw refusals.notFound();
    const count = withCardsOfKeys(found);
    refuseUnlessMay(islem, count, caller.person);
    // A lost answer makes a phone send a step again; without this check an approval sent twice
    // would fail as a wrong step. "gonder" is the exception: as long as figures may still be
    // counted it compares anew, because they may have changed since.
    const isDone = results[islem].includes(count.durum) && !(islem === 'gonder' && isCountingState(count));
    if (isDone) return { answer: { durum: count.durum, yenidenSay: count.yenidenSay } };

    switch (islem) {
      case 'gonder':
        return compare(count, call, read);
      case 'onayaGonder':
        if (count.durum !== 'sebep') throw wrongStep();
        return sendReasons(count, call, read);
      case 'onayla': {
        if (count.durum !== 'onayda') throw wrongStep();
        const approval = {
          onaylayanAd: authorLabel(caller.person, caller.business),
          onayTarihi: cloud.now,
        };
        return book(count, approval, call, read);
      }
      case 'yenidenSaydir':
        if (count.durum !== 'onayda') throw wrongStep();
        // Without any keys the list is empty, which countAgain refuses.
        return countAgain(count, args.yeniden ?? [], call);
      case 'iptal':
        // Once a count is finished its differences are in the stock, and cancelling would not take
        // them out again.
        if (count.durum === 'tamam') throw wrongStep();
        return changed(count, { durum: 'iptal', bitis: cloud.now }, call);
    }
  },
});

const wrongStep = () => new Refusal('failed-precondition', 'Sayım bu adımda değil; sayfayı yenile.');

function refuseUnlessMay(step: Step, count: StockCount, person: UserRecord): void {
  const isCounter = count.sayanUid === person.id;
  if (step === 'gonder' || step === 'onayaGonder') {
    if (!isCounter) throw new Refusal('permission-denied', 'Sayımı başlatan kişi bitirir.');
    return;
  }
  // Asked before the refusals below, which only choose the message that fits. A counter without
  // the right to approve may still cancel, but no longer once the count waits for approval.
  if (canApproveCount(person, count)) return;
  if (step === 'iptal' && isCounter && count.durum !== 'onayda') return;
  if (isCounter) throw new Refusal('permission-denied', 'Kendi sayımını onaylayamazsın.');
  if (person.departmanlar.includes('muhasebe') && thresholdExceeded(count)) {
    throw new Refusal('permission-denied', 'Fark sınırın üstünde; yalnız patron onaylar.');
  }
  throw refusals.noRight();
}

/**
 * For steps that end the recounting, hence the empty list in the answer. Callers that write more
 * add it to these writes.
 */
function changed(
  count: StockCount,
  update: Fields & Pick<StockCount, 'durum'>,
  { caller }: StepCall,
): CountAnswer {
  return {
    writes: [{ path: `${caller.root}/sayimlar/${count.id}`, update }],
    answer: { durum: update.durum, yenidenSay: [] },
  };
}

/**
 * Whoever counts writes into the lines. Their keys can't change, so these tell which card is corrected: a screw that
 * is missing doesn't become a boiler once its difference has been looked at.
 */
function withCardsOfKeys(count: StockCount): StockCount {
  // In the depot the key is the card's id. In a vehicle "s_vida" gives the card "vida", and a key
  // without "s_" is material that has no card.
  const cardOf = (key: string) => (holderOf(count) ? (key.startsWith('s_') ? key.slice(2) : null) : key);
  const lines = Object.entries(count.satirlar).map(([key, line]) => [key, { ...line, stokId: cardOf(key) }]);
  return { ...count, satirlar: Object.fromEntries(lines) };
}

async function compare(count: StockCount, call: StepCall, read: Reader): Promise<CountAnswer> {
  const { caller, cloud } = call;
  if (!isCountingState(count)) throw wrongStep();
  // Lines sent back need a new figure before anything is compared. 0 is a figure and means that
  // nothing was found; null means not counted.
  if (count.yenidenSay.some((key) => count.satirlar[key]?.sayilan === null)) {
    throw new Refusal('failed-precondition', recountMissing);
  }
  if (countedLineCount(count) === 0) {
    throw new Refusal('failed-precondition', 'Önce en az bir kalemi say.');
  }
  const business = (await readBusiness(caller.business.id, read)) ?? caller.business;
  const stock = new StockBook(business, read, cloud.now);
  const differences: { [key: string]: { beklenen: number; sayilan: number; fark: number } } = {};
  const money: { [key: string]: { birimMaliyet: number; tutar: number } } = {};
  // Read once and shared by all lines, which are then compared at the same time.
  const since = await readSince(count, stock, business, read);
  const compared = await Promise.all(
    Object.entries(count.satirlar).map(async ([key, line]) => {
      // A line left uncounted says nothing about the stock, so it is neither a difference nor
      // missing.
      if (line.sayilan === null) return undefined;
      const beklenen = await expectedQuantity(key, line, count, since, caller.root, read);
      const fark = exactQuantity(line.sayilan - beklenen);
      if (Math.abs(fark) <= leastQuantity) return undefined;
      const birimMaliyet = await stock.unitCost(line.stokId);
      return { key, beklenen, sayilan: line.sayilan, fark, birimMaliyet };
    }),
  );
  // Quantities and money are separated here: the differences go into the count, the costs into a
  // document of their own. The amount keeps the sign of the difference, so -2 at 100 gives -200.
  for (const found of compared) {
    if (!found) continue;
    const { key, birimMaliyet, ...difference } = found;
    differences[key] = difference;
    money[key] = { birimMaliyet, tutar: roundAwayFromZero(difference.fark * birimMaliyet) };
  }

  const esik = business.sayimEsigi;
  // Remembers which lines the threshold has sent back already. With a threshold of 1000, 2 pieces
  // missing at 600 make 1200 and are counted again; if the second count finds the same, the line
  // is on this list and the difference stands.
  const recountedPath = `${caller.root}/islenen/sayim_${count.id}`;
  const recounted = ((await read.document(recountedPath))?.yeniden as string[] | undefined) ?? [];
  const again = Object.keys(money).filter(
    (key) => Math.abs(money[key]!.tutar) > esik && !recounted.includes(key),
  );
  // As long as one line goes back, no difference of any line is stored. The others keep their
  // figures and are compared again with the next "gonder".
  if (again.length > 0) {
    const answer = countAgain(count, again, call);
    const book: Write = { path: recountedPath, set: { yeniden: [...recounted, ...again] } };
    return { ...answer, writes: [...answer.writes!, book] };
  }
  // Nothing to explain and nothing to book, so the count ends without approval.
  if (Object.keys(differences).length === 0) {
    return changed(count, { durum: 'tamam', yenidenSay: [], bitis: cloud.now }, call);
  }
  // Absolute amounts, so that a surplus can't hide a loss: +600 and -600 make 1200. The total may
  // therefore exceed the threshold though no single line did and none was counted again.
  const farkTutari = sumOf(Object.values(money), (one) => Math.abs(one.tutar));
  const found = { farklar: differences, yenidenSay: [], esik, esikAsildi: farkTutari > esik };
  const answer = changed(count, { durum: 'sebep', ...found }, call);
  const costs = { farklar: money, farkTutari, guncelleme: cloud.now };
  return {
    ...answer,
    writes: [...answer.writes!, { path: `${caller.root}/sayimMaliyetleri/${count.id}`, set: costs }],
  };
}

function countAgain(count: StockCount, keys: readonly string[], { caller }: StepCall): CountAnswer {
  const chosen = keys.filter((key) => key in count.satirlar);
  // An empty list, or one with a key that the count doesn't have, is refused as a whole rather
  // than carried out in part.
  if (chosen.length === 0 || chosen.length < keys.length) throw refusals.badRequest();
  // The phone's time is cleared together with the figure, or the new figure might be compared with
  // the stock of the old moment. The reason stays in the line.
  const cleared = Object.fromEntries(
    chosen.map((key) => [key, { sayilan: null, sayimAni: null, telefonAni: null }]),
  );
  // Merged: a line's key may hold dots, which a path of an update would take apart.
  const merge = {
    durum: 'yeniden',
    yenidenSay: chosen,
    satirlar: cleared,
    farklar: removed,
    esikAsildi: removed,
  };
  return {
    writes: [{ path: `${caller.root}/sayimlar/${count.id}`, merge }],
    answer: { durum: 'yeniden', yenidenSay: chosen },
  };
}

async function sendReasons(count: StockCount, call: StepCall, read: Reader): Promise<CountAnswer> {
  const known = new Set<string>(countDifferenceReasons.map((reason) => reason.key));
  // Only lines with a difference need a reason, and it must be one of the known ones.
  if (!Object.keys(count.farklar).every((key) => known.has(count.satirlar[key]?.sebep ?? ''))) {
    throw new Refusal('failed-precondition', 'Fark çıkan her kalemin sebebini seç.');
  }
  return countBooksDirectly(call.caller.person, count)
    ? book(count, {}, call, read)
    : changed(count, { durum: 'onayda' }, call);
}

/** The difference is added, so that whatever moved since the count stays right. */
async function book(count: StockCount, approval: Fields, call: StepCall, read: Reader): Promise<CountAnswer> {
  const { caller, cloud } = call;
  const stock = new StockBook(caller.business, read, cloud.now);
  // The quantity may be smaller than the difference found, or 0, when another count has corrected
  // the same thing meanwhile.
  for (const { item, line, quantity } of await corrections(count, stock, caller.root, read)) {
    const reason = countDifferenceReasons.find((one) => one.key === line.sebep)?.label ?? '';
    const text = joinNonBlankWithDot([reason, line.not]);
    const cause = { kind: 'sayim', source: count.id, text, by: count.sayanAd } as const;
    // The depot is "" in holderOf, but is passed on here as no holder at all.
    await stock.move(item, quantity, cause, holderOf(count) || undefined);
  }
  // Taken only after the last move. The stock's writes go out together with the new state: a count
  // marked "tamam" without them would answer every repetition as done, and the correction would be
  // lost.
  const { writes, messages } = stock.outcome();
  const answer = changed(count, { durum: 'tamam', bitis: cloud.now, ...approval }, call);
  return { ...answer, writes: [...answer.writes!, ...writes], messages };
}
