import { askAmount } from '#/cash/askAmount';
import { approveHandoverWrites, refuseHandoverWrites, takeOverWrites } from '#/cash/handover/handoverWrites';
import { asItStands } from '#/data/asItStands';
import { handoverAsOfNow } from '#/data/cashQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { askReason } from '#/kit/dialogs/askReason';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { formatLira } from '#/kit/text/money';
import { type CashHandoverRecord, type CustodyBalance, freeCash } from '#/model/cashCustody';

const answeredMeanwhile = 'bu teslime bu arada karar verilmiş';

/** Undefined once somebody has read that a colleague was quicker. */
const stillWaiting = (repository: DataRepository, { id }: CashHandoverRecord) =>
  asItStands(handoverAsOfNow(repository, id), ({ durum }) =>
    durum === 'bekliyor' ? null : 'Bu teslime bu arada karar verildi.',
  );

/** "Teslim aldım": what the office has counted enters the desk. */
export async function approveCashHandover(
  repository: DataRepository,
  handover: CashHandoverRecord,
): Promise<void> {
  const counted = await askAmount({
    title: `${handover.kisiAd} · teslim`,
    text: `${formatLira(handover.tutar)} teslim ettiğini söylüyor. Saydığın tutarı yaz; eksikse fark onun üzerinde kalır.`,
    label: 'Teslim aldığın tutar',
    proposed: handover.tutar,
    yes: 'Teslim aldım',
    mayBeZero: true,
  });
  if (typeof counted !== 'number' || !(await stillWaiting(repository, handover))) return;
  const writes = approveHandoverWrites(repository, handover, counted, new Date());
  trackPendingWrite(writes, 'Teslim onayı', answeredMeanwhile);
  showSnackMessage(`${formatLira(counted)} kasaya girdi.`);
}

/** "Teslim al": he has left, or keeps the desk himself by now, and no hand-over of his will come. */
export async function takeOverCash(
  repository: DataRepository,
  balance: CustodyBalance,
  handovers: readonly CashHandoverRecord[],
): Promise<void> {
  const name = balance.name || 'Çalışan';
  const counted = await askAmount({
    title: `${name} · teslim`,
    text: `Üzerinde ${formatLira(freeCash(balance))} görünüyor; artık kendisi teslim edemez. Saydığın tutarı yaz; eksikse fark onun üzerinde kalır.`,
    label: 'Teslim aldığın tutar',
    proposed: freeCash(balance),
    yes: 'Teslim aldım',
  });
  if (typeof counted !== 'number') return;
  const writes = takeOverWrites(repository, balance, handovers, counted, new Date());
  trackPendingWrite(writes, 'Nakit teslimi', 'bu nakit bu arada teslim alınmış');
  showSnackMessage(`${formatLira(counted)} kasaya girdi.`);
}

export async function refuseCashHandover(
  repository: DataRepository,
  handover: CashHandoverRecord,
): Promise<void> {
  const answer = await askReason({
    title: 'Teslimi reddet',
    text: `${handover.kisiAd}, ${formatLira(handover.tutar)}`,
    label: 'Sebep (ör. para gelmedi)',
    yes: 'Reddet',
  });
  if (!answer || !(await stillWaiting(repository, handover))) return;
  trackPendingWrite(
    refuseHandoverWrites(repository, handover, answer.reason),
    'Teslim reddi',
    answeredMeanwhile,
  );
  showSnackMessage('Teslim reddedildi; nakit kişinin üzerinde kaldı.');
}
