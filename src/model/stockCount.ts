import { compareByNamePlain } from '#/kit/text/order';
import {
  date,
  decimal,
  decimalOrNull,
  Field,
  oneOf,
  type PartValue,
  part,
  partsByKey,
  type RecordOf,
  record,
  text,
  textOr,
  textOrNull,
  texts,
  whole,
} from '#/model/record';
import { isEmployeeUser, type UserRecord } from '#/model/user';

const countStates = [
  { key: 'sayiliyor', label: 'Sayılıyor' },
  { key: 'yeniden', label: 'Yeniden sayılacak' },
  { key: 'sebep', label: 'Fark sebebi bekliyor' },
  { key: 'onayda', label: 'Onay bekliyor' },
  { key: 'tamam', label: 'Bitti' },
  { key: 'iptal', label: 'İptal' },
] as const;

export const countDifferenceReasons = [
  { key: 'kullanim', label: 'Kaydedilmemiş kullanım' },
  { key: 'yanlisYer', label: 'Yanlış depo ya da araç' },
  { key: 'hasar', label: 'Hasar, fire' },
  { key: 'kayip', label: 'Kayıp ya da hırsızlık' },
  { key: 'iade', label: 'Kaydedilmemiş iade' },
  { key: 'tedarikci', label: 'Toptancı eksik teslim etti' },
  { key: 'ciftKayit', label: 'Çift kayıt' },
  { key: 'diger', label: 'Diğer' },
] as const;

const line = part({
  stokId: textOrNull,
  ad: text,
  birim: textOr('adet'),
  /** Null until somebody has counted; 0 says that nothing was there. */
  sayilan: decimalOrNull,
  sayimAni: date,
  /** When it was counted by the phone's own clock: without a connection, long before "sayimAni". */
  telefonAni: date,
  sebep: text,
  not: text,
});
export type StockCountLine = PartValue<typeof line>;

const difference = part({ beklenen: decimal, sayilan: decimal, fark: decimal, tutar: whole });
type CountDifference = PartValue<typeof difference>;

/** A blind count: who counts doesn't see what should be there. From "sebep" on the server leads it. */
export const stockCount = record({
  konum: oneOf(['depo', 'arac'], 'depo'),
  ustaUid: text,
  ustaAd: text,
  /** "arac_" and the id of a team vehicle. */
  tasiyici: new Field((stored) => (typeof stored === 'string' && stored.startsWith('arac_') ? stored : '')),
  aracAd: text,
  kapsam: oneOf(['hepsi', 'kategori'], 'hepsi'),
  kategori: text,
  durum: oneOf(
    countStates.map((state) => state.key),
    'sayiliyor',
  ),
  sayanUid: text,
  sayanAd: text,
  baslangic: date,
  satirlar: partsByKey(line),
  farklar: partsByKey(difference),
  farkTutari: whole,
  /** Above it only the owner may approve. */
  esik: new Field<number>((stored, now, document) => {
    const threshold = whole.read(stored, now, document);
    return threshold >= 1 ? threshold : 1000;
  }),
  esikAsildi: new Field<boolean | null>((stored) => (typeof stored === 'boolean' ? stored : null)),
  yenidenSay: texts,
  onaylayanAd: text,
  onayTarihi: date,
  sonuc: text,
  bitis: date,
});
export type StockCount = RecordOf<typeof stockCount>;

/** What the differences are worth. Only the server writes it. */
export const stockCountCost = record({ farklar: partsByKey(part({ tutar: whole })), farkTutari: whole });
type StockCountCost = RecordOf<typeof stockCountCost>;

export const thresholdExceeded = (count: Pick<StockCount, 'esikAsildi' | 'farkTutari' | 'esik'>) =>
  count.esikAsildi ?? count.farkTutari > count.esik;

function withAmounts(
  count: StockCount,
  total: number,
  amountOf: (key: string, stored: CountDifference) => number,
): StockCount {
  const farklar = Object.fromEntries(
    Object.entries(count.farklar).map(([key, one]) => [key, { ...one, tutar: amountOf(key, one) }]),
  );
  return { ...count, farklar, farkTutari: total, esikAsildi: thresholdExceeded(count) };
}

export const mergeCountCosts = (count: StockCount, cost: StockCountCost | undefined): StockCount =>
  cost
    ? withAmounts(count, cost.farkTutari, (key, stored) => cost.farklar[key]?.tutar ?? stored.tutar)
    : count;

/** Whoever may not see costs still learns that the threshold was exceeded. */
export const withoutCountCosts = (count: StockCount) => withAmounts(count, 0, () => 0);

export function countLocationLabel({ konum, tasiyici, aracAd, ustaAd }: StockCount): string {
  if (konum === 'depo') return 'Ana depo';
  return tasiyici ? `${aracAd || 'Ekip'} · ekip aracı` : `${ustaAd || 'Usta'} · araç`;
}

export const countScopeLabel = ({ kapsam, kategori }: StockCount) =>
  kapsam === 'kategori' && kategori ? `Kategori: ${kategori}` : 'Hepsi';

export const countStateLabel = ({ durum }: Pick<StockCount, 'durum'>) =>
  countStates.find((state) => state.key === durum)!.label;

export const isCountingState = ({ durum }: Pick<StockCount, 'durum'>) =>
  durum === 'sayiliyor' || durum === 'yeniden';

/** What isn't counted stays outside of the count, but for what showed a large difference: nobody would hear of it. */
export const recountMissing = 'Yeniden sayılacak kalemleri say; bulamadığına 0 yaz.';

export const countedLineCount = ({ satirlar }: StockCount) =>
  Object.values(satirlar).filter((one) => one.sayilan !== null).length;

export type KeyedCountLine = StockCountLine & { key: string };

/** Lines to be counted again come first. */
export function linesInCountOrder({ satirlar, yenidenSay }: StockCount): KeyedCountLine[] {
  const again = new Set(yenidenSay);
  return Object.entries(satirlar)
    .map(([key, one]) => ({ key, ...one }))
    .sort((a, b) => Number(again.has(b.key)) - Number(again.has(a.key)) || compareByNamePlain(a, b));
}

export const countDifferences = ({ satirlar, farklar }: StockCount) =>
  Object.entries(farklar)
    .flatMap(([key, found]) => {
      const counted = satirlar[key];
      return counted && found.fark !== 0 ? [{ line: { key, ...counted }, difference: found }] : [];
    })
    .sort((a, b) => compareByNamePlain(a.line, b.line));

/** Nobody approves his own count but the owner; accounting approves up to the threshold. */
export function canApproveCount(person: UserRecord, count: StockCount): boolean {
  if (!isEmployeeUser(person)) return true;
  return (
    person.id !== count.sayanUid && person.departmanlar.includes('muhasebe') && !thresholdExceeded(count)
  );
}

/** The owner's own count needs nobody's approval. */
export const countBooksDirectly = (person: UserRecord, { sayanUid }: Pick<StockCount, 'sayanUid'>) =>
  !isEmployeeUser(person) && sayanUid !== '' && sayanUid === person.id;
