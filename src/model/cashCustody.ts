import { dateOrNow, oneOf, type RecordOf, record, text, truth, whole } from '#/model/record';

/** Cash that an employee took and still has to hand over. Carries the id of its collection. */
export const cashCustody = record({
  kisiUid: text,
  kisiAd: text,
  tutar: whole,
  tahsilatId: text,
  musteriAd: text,
  tarih: dateOrNow,
  iptal: truth.leftOutWhenEmpty,
});
type CashCustodyRecord = RecordOf<typeof cashCustody>;

/** "I gave the office so much"; the office answers with what it counted. */
export const cashHandover = record({
  kisiUid: text,
  kisiAd: text,
  tutar: whole,
  durum: oneOf(['bekliyor', 'onaylandi', 'reddedildi'], 'bekliyor'),
  tarih: dateOrNow,
  alinanTutar: whole,
  alanAd: text,
  redSebebi: text.leftOutWhenEmpty,
});
export type CashHandoverRecord = RecordOf<typeof cashHandover>;

export interface CustodyBalance {
  uid: string;
  name: string;
  taken: number;
  handedOver: number;
  /** Offered to the office, not yet counted. */
  pending: number;
}

export const heldCash = ({ taken, handedOver }: CustodyBalance) => taken - handedOver;
/** What he holds and hasn't offered to the office yet. */
export const freeCash = (balance: CustodyBalance) => heldCash(balance) - balance.pending;

/** What a person took and handed over before the entries at hand begin. */
export type EarlierCustody = Pick<CustodyBalance, 'uid' | 'taken' | 'handedOver'>;

/** Who holds how much, most first. Only counted money leaves a person, whatever he says he gave. */
export function cashCustodyBalances(
  custody: readonly CashCustodyRecord[],
  handovers: readonly CashHandoverRecord[],
  earlier: readonly EarlierCustody[] = [],
): CustodyBalance[] {
  const balances = new Map<string, CustodyBalance>(
    earlier.map((one) => [one.uid, { ...one, name: '', pending: 0 }]),
  );
  const balanceOf = (uid: string) => {
    const known = balances.get(uid) ?? { uid, name: '', taken: 0, handedOver: 0, pending: 0 };
    balances.set(uid, known);
    return known;
  };
  for (const { kisiUid, kisiAd, tutar, iptal } of custody) {
    if (iptal || tutar < 1) continue;
    const balance = balanceOf(kisiUid);
    balance.taken += tutar;
    balance.name = kisiAd || balance.name;
  }
  for (const { kisiUid, kisiAd, tutar, alinanTutar, durum } of handovers) {
    const balance = balanceOf(kisiUid);
    balance.name ||= kisiAd;
    if (durum === 'onaylandi') balance.handedOver += alinanTutar;
    if (durum === 'bekliyor') balance.pending += tutar;
  }
  return [...balances.values()]
    .filter((one) => one.taken !== one.handedOver || one.pending >= 1)
    .sort((a, b) => heldCash(b) - heldCash(a));
}
