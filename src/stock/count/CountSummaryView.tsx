/*
 * Shows how a count stands and, for whoever may approve it, offers the decision. While the count
 * is running it gives just the progress; afterwards it lists the differences with their reasons.
 * An approver can approve, cancel, or tick lines and send those back to be counted again. The
 * ticks live in this view alone, and each decision goes through submitCountAction.
 */
import Checkbox from '@mui/material/Checkbox';
import { useState } from 'react';
import { useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { ActionButton } from '#/kit/controls/ActionButton';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { Card } from '#/kit/frames/Card';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { usePage } from '#/kit/pages/usePage';
import type { StatusTone } from '#/kit/statusTone';
import { formatDayTimeNearNow } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { Note } from '#/kit/views/Note';
import { StatusNote } from '#/kit/views/StatusNote';
import {
  countDifferenceReasons,
  countDifferences,
  countedLineCount,
  countScopeLabel,
  countStateLabel,
  type KeyedCountLine,
  type StockCount,
  thresholdExceeded,
} from '#/model/stockCount';
import { CountActionBar } from '#/stock/count/CountActionBar';
import { CountDifferenceRow } from '#/stock/count/CountDifferenceRow';
import { submitCountAction } from '#/stock/count/submitCountAction';
import IconCheck from '~icons/ic/outline-check-circle';
import IconHourglass from '~icons/ic/outline-hourglass-empty';
import styles from './CountDifferences.module.css';

/**
 * The other states fall back to 'sonuk' where this is read.
 */
const tones: Partial<Record<StockCount['durum'], StatusTone>> = { onayda: 'uyari', tamam: 'tamam' };
/**
 * A missing date becomes "", which the joined texts below leave out.
 */
const dayAndTime = (date: Date | null) => (date ? formatDayTimeNearNow(date, new Date()) : '');

/** How a count stands, for everybody but its counter; and the decision, for who may take it. */
export function CountSummaryView({ count, mayApprove }: { count: StockCount; mayApprove: boolean }) {
  const { seesCosts, isOwner } = useRights();
  const person = useCurrentUser();
  const { isletme } = useBusiness();
  const page = usePage();
  // Keys of the lines ticked for a new count.
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set());
  // Listed only once the count is no longer running. A cancelled count that has differences still
  // lists them; its "iptal" message appears when there are none.
  const differences = countDifferences(count);
  // Starts from the differences instead of the ticks, so a key whose difference has gone since it
  // was ticked isn't sent. With a and b ticked and differences in a and c, only a is left. It also
  // puts the keys in the order of the list.
  const chosen = differences.map(({ line }) => line.key).filter((key) => ticked.has(key));
  const { durum, farkTutari } = count;

  const approve = () =>
    submitCountAction(count.id, 'onayla', page, { done: 'Sayım onaylandı; farklar stoğa işlendi.' });

  async function countAgain() {
    const done = 'Seçilen kalemler yeniden sayılacak.';
    // On success the ticks are cleared; otherwise they stay, and the approver can try again
    // without choosing anew.
    const isSent = await submitCountAction(count.id, 'yenidenSaydir', page, { lines: chosen, done });
    if (isSent) setTicked(new Set());
  }

  // Reached in two ways: by the owner while the count is running, and by an approver when no line
  // is ticked. The text differs because in a running count there are counted numbers to speak of,
  // and later there are differences.
  async function confirmCancel() {
    const agreed = await confirmAction({
      title: 'Sayım iptal edilsin mi?',
      text: isRunning(count) ? 'Sayılanlar silinmez ama stoğa işlenmez.' : 'Farklar stoğa işlenmez.',
      yes: 'İptal et',
    });
    // The page may have been closed while the question was open, and then nothing is submitted.
    if (agreed && page.isOpen()) {
      await submitCountAction(count.id, 'iptal', page, { done: 'Sayım iptal edildi.' });
    }
  }

  function tick(key: string, on: boolean) {
    // A copy, because React compares state by identity: changing the old set and passing it back
    // would not draw the tick.
    const next = new Set(ticked);
    if (on) next.add(key);
    else next.delete(key);
    setTicked(next);
  }

  // Just the date can be missing from a count's start; the join then begins with the counter.
  const details = [dayAndTime(count.baslangic), `Sayan: ${count.sayanAd}`, countScopeLabel(count)];
  return (
    <>
      <PageWidthBox>
        <PageColumn gap={10}>
          <div className={styles.heading}>
            <span>{joinNonBlankWithDot(details)}</span>
            <StatusNote tone={tones[durum] ?? 'sonuk'}>{countStateLabel(count)}</StatusNote>
          </div>
          {isRunning(count) ? (
            <>
              <IconNoticeRow icon={IconHourglass} message={progressText(count)} />
              {isOwner && (
                // Whoever counts may have left, or lost his phone.
                <ActionButton className={styles.cancel} variant="outlined" onClick={confirmCancel}>
                  Sayımı iptal et
                </ActionButton>
              )}
            </>
          ) : differences.length === 0 ? (
            <IconNoticeRow
              icon={IconCheck}
              message={durum === 'iptal' ? 'Sayım iptal edildi.' : 'Fark çıkmadı.'}
            />
          ) : (
            <>
              <h2 className={styles.title}>
                {differences.length} kalemde fark{seesCosts && ` · toplam ${formatLira(farkTutari)}`}
              </h2>
              {differences.map((found) => (
                <Card key={found.line.key}>
                  <div className={styles.choice}>
                    {mayApprove && (
                      <Checkbox
                        className={styles.tick}
                        checked={ticked.has(found.line.key)}
                        onChange={(_, on) => tick(found.line.key, on)}
                        slotProps={{ input: { 'aria-label': `${found.line.ad}: yeniden saydır` } }}
                      />
                    )}
                    <div>
                      <CountDifferenceRow {...found} />
                      {found.line.sebep && <Note>{reasonText(found.line)}</Note>}
                    </div>
                  </div>
                </Card>
              ))}
            </>
          )}
          {durum === 'tamam' && count.onaylayanAd && (
            <Note>
              {joinNonBlankWithDot([`Onaylayan: ${count.onaylayanAd}`, dayAndTime(count.onayTarihi)])}
            </Note>
          )}
          {durum === 'onayda' && !mayApprove && (
            <Note>{waitingNote(count, person.id === count.sayanUid, isletme)}</Note>
          )}
          {mayApprove && differences.length > 0 && (
            <Note>
              Onaylarsan farklar stoğa işlenir. Şüphelendiğin kalemi işaretleyip yeniden saydırabilirsin.
            </Note>
          )}
        </PageColumn>
      </PageWidthBox>
      {mayApprove && (
        <CountActionBar
          text={seesCosts ? `Toplam fark ${formatLira(farkTutari)}` : `${differences.length} kalemde fark`}
          primary={{ label: 'Onayla', onPressed: approve }}
          secondary={
            chosen.length > 0
              ? { label: `${chosen.length} kalemi yeniden saydır`, onPressed: countAgain }
              : { label: 'İptal', onPressed: confirmCancel }
          }
        />
      )}
    </>
  );
}

/**
 * The states in which the work still lies with the counter. 'sebep' belongs here although the
 * counting itself is done, because the reasons are still to be given and nobody can approve yet.
 */
const isRunning = ({ durum }: StockCount) => ['sayiliyor', 'yeniden', 'sebep'].includes(durum);

/**
 * With 12 of 40 lines counted this ends in "(12/40 kalem)."
 */
const progressText = (count: StockCount) =>
  `${count.sayanAd} sayıyor (${countedLineCount(count)}/${Object.keys(count.satirlar).length} kalem).`;

function reasonText({ sebep, not }: KeyedCountLine): string {
  // A key that isn't in the list of reasons is shown as it is stored, so the line doesn't lose its
  // reason on screen.
  const reason = countDifferenceReasons.find(({ key }) => key === sebep)?.label ?? sebep;
  return joinNonBlankWithDot([reason, not]);
}

function waitingNote(count: StockCount, isOwnCount: boolean, isTeam: boolean): string {
  // Over the threshold only the owner approves, with or without a team. Below it a team's
  // accounting may do so too. So in a team the counter reads "muhasebeye ya da patrona" for his
  // own count within the limit and "patrona" for one over it.
  const isExceeded = thresholdExceeded(count);
  // Comes first because the counter must learn that he can't approve it himself; in this text the
  // threshold only changes who is named.
  if (isOwnCount) {
    return `Kendi sayımını onaylayamazsın; onay ${isTeam && !isExceeded ? 'muhasebeye ya da patrona' : 'patrona'} gitti.`;
  }
  return isExceeded
    ? `Toplam fark ${formatLira(count.esik)} sınırını aşıyor; yalnız patron onaylar.`
    : `Onay bekliyor; ${isTeam ? 'muhasebe ya da patron' : 'patron'} onaylar.`;
}
