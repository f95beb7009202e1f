import type { DataRepository } from '#/data/repository';
import type { CashHandoverRecord, CustodyBalance } from '#/model/cashCustody';
import { cashMovementToMap } from '#/model/cashMovement';
import { serverTime, type Write } from '#/model/writes';

/** "I gave the office so much." */
export const requestHandoverWrites = (
  repository: DataRepository,
  amount: number,
  newId: () => string,
): Write[] => {
  const kisiUid = repository.cashHolderUid;
  if (!kisiUid || amount <= 0) return [];
  const set = {
    kisiUid,
    kisiAd: repository.actorName,
    tutar: amount,
    durum: 'bekliyor',
    tarih: serverTime,
  };
  return [{ path: repository.path('nakitTeslimleri', newId()), set }];
};

/**
 * Only what was counted enters the desk; what is missing stays with the person. The entry carries the hand-over's
 * id, so that two who approve it at once book it once.
 */
export function approveHandoverWrites(
  repository: DataRepository,
  { id, kisiAd, durum }: CashHandoverRecord,
  counted: number,
  now: Date,
): Write[] {
  if (durum !== 'bekliyor' || counted < 0) return [];
  const approved = {
    durum: 'onaylandi',
    alinanTutar: counted,
    alanAd: repository.actorName,
    onayTarihi: serverTime,
  };
  const writes: Write[] = [{ path: repository.path('nakitTeslimleri', id), update: approved }];
  return counted === 0 ? writes : [...writes, incomeWrite(repository, id, kisiAd, counted, now)];
}

const incomeWrite = (
  repository: DataRepository,
  id: string,
  kisiAd: string,
  tutar: number,
  tarih: Date,
): Write => ({
  path: repository.path('kasa', `teslim_${id}`),
  set: cashMovementToMap({
    gider: false,
    tutar,
    kategori: 'Nakit teslimi',
    aciklama: `Nakit teslimi · ${kisiAd}`,
    tarih,
    kaynak: 'nakitTeslimi',
    kaynakId: id,
  }),
});

/**
 * What somebody holds who can no longer hand it over himself. Named by his latest hand-over: of two who take it at once,
 * one is refused.
 */
export function takeOverWrites(
  repository: DataRepository,
  { uid, name }: CustodyBalance,
  handovers: readonly CashHandoverRecord[],
  counted: number,
  now: Date,
): Write[] {
  const latest = handovers.find(({ kisiUid }) => kisiUid === uid);
  const id = `devir_${uid}_${latest?.tarih.getTime() ?? 0}`;
  const set = {
    kisiUid: uid,
    kisiAd: name,
    tutar: counted,
    durum: 'onaylandi',
    tarih: serverTime,
    alinanTutar: counted,
    alanAd: repository.actorName,
    onayTarihi: serverTime,
  };
  return [
    { path: repository.path('nakitTeslimleri', id), set },
    incomeWrite(repository, id, name, counted, now),
  ];
}

/** The money stays with the person. */
export function refuseHandoverWrites(
  repository: DataRepository,
  { id, durum }: CashHandoverRecord,
  reason: string,
): Write[] {
  if (durum !== 'bekliyor') return [];
  const refused = {
    durum: 'reddedildi',
    alanAd: repository.actorName,
    onayTarihi: serverTime,
    redSebebi: reason.trim(),
  };
  return [{ path: repository.path('nakitTeslimleri', id), update: refused }];
}
