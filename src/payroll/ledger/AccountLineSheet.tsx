/*
 * Shows one account line in full and lets the reader choose what to do about it. The sheet writes
 * nothing: a button only passes its choice to close, and whoever opened the sheet acts on it. The
 * member is offered the answers about receipt, while those with mayEdit are offered cancelling.
 */
import Button from '@mui/material/Button';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { cancellationLine } from '#/model/cancellation';
import { awaitsMember } from '#/payroll/actions/staffEntryTexts';
import type { AccountLine } from '#/payroll/ledger/accountLines';
import type { AccountMember } from '#/payroll/ledger/accountMember';
import IconBlock from '~icons/ic/round-block';
import styles from './AccountLineSheet.module.css';

interface AccountLineSheetProps {
  member: AccountMember;
  line: AccountLine;
  /**
   * Without a choice the sheet was closed with nothing to do.
   */
  close: (choice?: 'received' | 'notReceived' | 'cancel') => void;
}

export function AccountLineSheet({ member: { isOwn, mayEdit }, line, close }: AccountLineSheetProps) {
  const { entry, job, cancelled } = line;
  // A set-off is left out because these two buttons speak of having received cash; AccountNotices
  // puts the question for set-offs in its own words.
  const isAsked = isOwn && entry !== undefined && entry.tur !== 'mahsup' && awaitsMember(entry);
  // The sum about older payments explains why amount and effect differ: with tutar 30,000 and
  // eskiOdenen 5000, etki is 25,000. It appears only when eskiOdenen is above 0. A job's amount
  // can't be changed here, so the editor is pointed to the page that does it.
  return (
    <SheetFrame
      title={line.title}
      actions={
        <>
          {isAsked && <Button onClick={() => close('notReceived')}>Almadım</Button>}
          {isAsked && (
            <Button variant="contained" onClick={() => close('received')}>
              Aldım
            </Button>
          )}
          {mayEdit && isCancellable(line) && (
            <Button color="error" startIcon={<IconBlock />} onClick={() => close('cancel')}>
              Yanlış girildi, iptal et
            </Button>
          )}
        </>
      }
    >
      <div className={styles.texts}>
        <b>
          {formatDateLong(line.date)}
          {line.amount > 0 && ` · ${line.isCredit ? '+' : '−'}${formatLira(line.amount)}`}
        </b>
        {line.detail && <p>{line.detail}</p>}
        {cancelled && <p>{cancellationLine(cancelled)}</p>}
        {entry && entry.eskiOdenen > 0 && (
          <p>
            Bakiyeye {formatLira(entry.etki)} girdi ({formatLira(entry.tutar)} − eski kayıtla ödenen{' '}
            {formatLira(entry.eskiOdenen)}).
          </p>
        )}
        {job && mayEdit && <p>Tutarı Hak ediş sayfasından değişir.</p>}
      </div>
    </SheetFrame>
  );
}

/** A set-off that the member has agreed to stands: it has moved cash, too. */
function isCancellable({ entry, payment, cancelled }: AccountLine): boolean {
  // Job lines have neither an entry nor a payment, so they can't be cancelled from here; nor can a
  // line that is cancelled already.
  if (cancelled || !(entry || payment)) return false;
  // A set-off that is still waiting or was refused passes this test.
  return !(entry?.tur === 'mahsup' && entry.onay === 'onaylandi');
}
