import Button from '@mui/material/Button';
import { useEffect, useState } from 'react';
import { type KeptWrite, noteOfKept, subjectOfKept } from '#/data/keptWrite';
import { keptWrites } from '#/data/pendingWrites';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { useSharedValue } from '#/kit/sharedValue';
import { formatDayMonthTime } from '#/kit/text/dates';
import { joinNonBlankWithDot, upperFirstUnlessName } from '#/kit/text/phrases';
import { copyToClipboard } from '#/platform/clipboard';
import styles from './RefusedWrites.module.css';

/** Puts refused changes before the person who made them. `isAtWork`: nothing else has to be told first. */
export function RefusedWrites({ isAtWork }: { isAtWork: boolean }) {
  const isDue = useSharedValue(keptWrites.unread).length > 0 && isAtWork;
  const [isOpen, setIsOpen] = useState(false);
  useEffect(() => {
    if (!isDue || isOpen) return;
    setIsOpen(true);
    // It may go without having been read, as all that is open does when a duty changes: then it comes again.
    void openDialog(RefusedWritesDialog, {}).then(() => setIsOpen(false));
  }, [isDue, isOpen]);
  return null;
}

function RefusedWritesDialog({ close }: { close: () => void }) {
  useLeaveGuard({ holds: () => true, refused: () => {} });
  const refused = useSharedValue(keptWrites.unread);
  // A colleague, a second device or a second tap may have been quicker: then the money is booked already.
  const hasMoney = refused.some(({ tutar }) => tutar > 0);

  function confirmRead() {
    keptWrites.forget(...refused);
    close();
  }

  return (
    <DialogFrame
      title="Kaydedilmeyenler"
      actions={
        <Button variant="contained" onClick={confirmRead}>
          Okudum
        </Button>
      }
    >
      <p className={styles.lead}>
        {hasMoney
          ? 'Bu kayıt yazılmadı. Sebebine bak; para başka bir telefondan da yazılmadıysa yeniden yaz.'
          : 'Sunucu kabul etmedi; telefonda da geri alındı.'}
      </p>
      <ul className={styles.list}>
        {refused.map((one) => (
          <RefusedWrite key={one.key} refused={one} />
        ))}
      </ul>
    </DialogFrame>
  );
}

function RefusedWrite({ refused }: { refused: KeptWrite }) {
  const { etiket, an, red } = refused;
  const subject = subjectOfKept(refused);
  const note = noteOfKept(refused);

  async function copyNote() {
    showSnackMessage(
      (await copyToClipboard(note)) ? 'Not kopyalandı; ofise kendin gönderebilirsin.' : 'Not kopyalanamadı.',
    );
  }

  return (
    <li>
      <b>{subject}</b>
      <span>{joinNonBlankWithDot([subject === etiket ? '' : etiket, formatDayMonthTime(new Date(an))])}</span>
      <span>{`${upperFirstUnlessName(red)}.`}</span>
      {note && (
        <>
          <p className={styles.note}>{note}</p>
          <Button variant="outlined" onClick={copyNote}>
            Notu kopyala
          </Button>
        </>
      )}
    </li>
  );
}
