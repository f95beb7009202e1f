import { clamp } from '#/kit/text/clamp';
import { sumOf } from '#/kit/text/numbers';
import { job } from '#/model/job';
import { isMap } from '#/model/record';
import { type Fields, removed, type Write } from '#/model/writes';
import { callableInSteps } from '#cloud/functions/callable';
import { isAdministrator } from '#cloud/functions/caller';
import type { Cloud } from '#cloud/functions/cloud';
import { businessRoots } from '#cloud/functions/daily';
import { given } from '#cloud/functions/given';
import { jobCosts } from '#cloud/functions/jobs/jobCosts';
import { inTransaction, write } from '#cloud/functions/outcome';

/** Where a record once held costs, and where they belong. */
interface Move {
  /** The word under which the administrator reads how many there are. */
  count: 'kart' | 'hareket' | 'sayim' | 'satinAlma' | 'teklif' | 'is';
  from: string;
  to: string;
  /** Alone in a business with a team are quotes and jobs read by people who may not see costs. */
  onlyBusiness?: true;
  /** Undefined when there is nothing to move. `kept` is what the record looks like afterwards, key by key. */
  split: (fields: Fields) => { costs: Fields; kept: Fields } | undefined;
}

/** Keys of the record itself. 0 says nothing, but a key that stays would still be read. */
const keys =
  (...names: string[]): Move['split'] =>
  (fields) => {
    const held = names.filter((name) => name in fields && fields[name] !== 0);
    if (held.length === 0) return undefined;
    const costs = Object.fromEntries(held.map((name) => [name, fields[name]]));
    return { costs, kept: Object.fromEntries(held.map((name) => [name, removed])) };
  };

const linesWithout = (lines: unknown, key: string) =>
  (Array.isArray(lines) ? lines : []).map((line) => (isMap(line) ? { ...line, [key]: 0 } : line));
const hasCost = (lines: unknown, key: string) =>
  Array.isArray(lines) && lines.some((line) => isMap(line) && Number(line[key]) > 0);

/** The lines of quotes and jobs; their sum is worked out from the lines. */
const lineCosts: Move['split'] = (fields) => {
  const { malzemeler, malzemeMaliyeti } = fields;
  if (!hasCost(malzemeler, 'birimMaliyet') && !malzemeMaliyeti) return undefined;
  const lines = (Array.isArray(malzemeler) ? malzemeler : []).filter(isMap);
  const kalemler = lines.map(({ stokId, ad, birimMaliyet }) => ({
    stokId: stokId ?? '',
    ad: ad ?? '',
    birimMaliyet: birimMaliyet ?? 0,
  }));
  const toplam = sumOf(lines, (line) =>
    Math.round(Number(line.miktar ?? 1) * Number(line.birimMaliyet ?? 0)),
  );
  const kept: Fields = { malzemeler: linesWithout(malzemeler, 'birimMaliyet') };
  if ('malzemeMaliyeti' in fields) kept.malzemeMaliyeti = removed;
  const maliyetsiz = kalemler.filter((line) => !line.birimMaliyet).length;
  return { costs: { toplam, maliyetsiz, kalemler }, kept };
};

const moves: Move[] = [
  {
    count: 'kart',
    from: 'stok',
    to: 'stokMaliyetleri',
    split: keys('alisFiyati', 'paketFiyati', 'ortalamaMaliyet'),
  },
  {
    count: 'hareket',
    from: 'stokHareketleri',
    to: 'stokHareketMaliyetleri',
    split(fields) {
      const found = keys('birimMaliyet', 'tutar')(fields);
      const { stokId = '', tarih = null } = fields;
      return found && { ...found, costs: { ...found.costs, stokId, tarih } };
    },
  },
  {
    count: 'sayim',
    from: 'sayimlar',
    to: 'sayimMaliyetleri',
    split({ farklar, farkTutari }) {
      const lines = Object.entries(isMap(farklar) ? farklar : {}).filter((entry): entry is [string, Fields] =>
        isMap(entry[1]),
      );
      if (!farkTutari && !lines.some(([, line]) => line.tutar || line.birimMaliyet)) return undefined;
      const costs = lines.map(([key, { birimMaliyet = 0, tutar = 0 }]) => [key, { birimMaliyet, tutar }]);
      const kept = lines.map(([key, { birimMaliyet, tutar, ...line }]) => [key, line]);
      return {
        costs: { farklar: Object.fromEntries(costs), farkTutari: farkTutari ?? 0 },
        kept: { farklar: Object.fromEntries(kept), farkTutari: removed },
      };
    },
  },
  {
    count: 'satinAlma',
    from: 'satinAlmalar',
    to: 'satinAlmaFiyatlari',
    split({ kalemler, tutar }) {
      if (!tutar && !hasCost(kalemler, 'birimFiyat')) return undefined;
      const lines = (Array.isArray(kalemler) ? kalemler : []).filter(isMap);
      const prices = lines.map(({ stokId = '', birimFiyat = 0 }) => ({ stokId, birimFiyat }));
      return {
        costs: { kalemler: prices, tutar: tutar ?? 0 },
        kept: { kalemler: linesWithout(kalemler, 'birimFiyat'), tutar: 0 },
      };
    },
  },
  { count: 'teklif', from: 'teklifler', to: 'teklifMaliyetleri', onlyBusiness: true, split: lineCosts },
  { count: 'is', from: 'isler', to: 'isMaliyetleri', onlyBusiness: true, split: lineCosts },
];

/**
 * Older records carry their costs themselves, where the whole team reads them. One page of accounts at a time;
 * a trial run only counts.
 */
export const moveCosts = callableInSteps({
  name: 'maliyetTasi',
  seconds: 540,
  arguments: { kuru: given.truth, sonraki: given.text, adet: given.whole },
  may: isAdministrator,
  async steps({ args: { kuru, sonraki, adet }, cloud }) {
    const roots = (await businessRoots(cloud)).sort();
    const rest = roots.filter((root) => root > `users/${sonraki}`);
    const page = rest.slice(0, clamp(adet, 1, 100));
    const hesaplar: object[] = [];
    for (const root of page) hesaplar.push(await moveAccount(root, kuru, cloud));
    const isLast = page.length === rest.length;
    if (isLast && !kuru) {
      const done: Write = { path: 'yedekDurum/maliyetTasima', set: { bitti: cloud.now } };
      await write(cloud, [done]);
    }
    return { hesaplar, sonraki: isLast ? '' : page.at(-1)!.slice('users/'.length) };
  },
});

async function moveAccount(root: string, onlyCount: boolean, cloud: Cloud) {
  const counts = { kart: 0, hareket: 0, sayim: 0, satinAlma: 0, teklif: 0, is: 0 };
  const isBusiness = (await cloud.database.doc(root).get()).data()?.isletme === true;
  for (const move of moves) {
    if (move.onlyBusiness && !isBusiness) continue;
    const all = await cloud.database.collection(`${root}/${move.from}`).get();
    for (const { ref } of all.docs.filter((one) => move.split(one.data()))) {
      counts[move.count]++;
      if (!onlyCount) await moveRecord(root, ref.id, move, cloud);
    }
  }
  return counts;
}

/** Read again within the transaction: a phone may be changing the record right now. */
const moveRecord = (root: string, id: string, { from, to, split, count }: Move, cloud: Cloud) =>
  inTransaction(cloud, async (read) => {
    const path = `${root}/${from}/${id}`;
    const fields = (await read.document(path)) ?? {};
    const found = split(fields);
    if (!found) return {};
    const kept: Write = { path, update: found.kept };
    if (count === 'is') {
      const { randevuId } = job.read(id, fields, cloud.now);
      return { writes: [...(await jobCosts(id, randevuId, root, read, cloud.now)), kept] };
    }
    // What the new place knows already is newer.
    const known = await read.document(`${root}/${to}/${id}`);
    const set = { ...found.costs, guncelleme: cloud.now, ...known };
    return { writes: [{ path: `${root}/${to}/${id}`, set }, kept] };
  });
