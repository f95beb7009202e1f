/*
 * Shows one person's name, pay arrangement and balance, and offers payment and a change of the
 * arrangement to a viewer who may pay him. The balance is worked out from the records passed in
 * and a summary that useStaffBalance loads. It decides both the status text and the look of the
 * payment button. After a payment, or a visit to the account, the summary is asked for again.
 */
import Button from '@mui/material/Button';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { RowsCard } from '#/kit/frames/RowsCard';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { ListRow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import { earningsBalance } from '#/model/earnings';
import type { StaffPayProfile } from '#/model/payProfile';
import { mayPayStaffMember } from '#/model/rights';
import { isDisputed } from '#/payroll/actions/staffEntryTexts';
import { editPayArrangement } from '#/payroll/arrangement/editPayArrangement';
import { payArrangementOptions } from '#/payroll/arrangement/payArrangementOptions';
import type { StaffRecords } from '#/payroll/balance/staffRecords';
import { useStaffBalance } from '#/payroll/balance/useStaffBalance';
import { type PayListStatus, payListStatus, payListSubtitle } from '#/payroll/list/payList';
import { staffAccountPage } from '#/payroll/pages';
import { askStaffAdvanceOrPayment } from '#/payroll/payment/askStaffAdvanceOrPayment';
import styles from './StaffPayRow.module.css';

interface StaffPayRowProps {
  /** His own, or an empty one as long as nobody has chosen how he is paid. */
  profile: StaffPayProfile;
  records: StaffRecords;
}

export function StaffPayRow({ profile, records }: StaffPayRowProps) {
  const { repository } = useAppState();
  const business = useBusiness();
  const viewer = useCurrentUser();
  const { id: uid } = profile;
  const name = profile.ad || 'İsimsiz';
  const person = { uid, name };
  const { summary, failed, retry } = useStaffBalance(uid, records);
  const balance = summary && earningsBalance(summary);
  // Less than one lira isn't offered for payment: with 0.4, 0 or -300 the button stays outlined
  // and names no sum.
  const isOwed = balance !== undefined && balance >= 1;
  function status(): PayListStatus {
    // A disputed receipt comes before the balance, and shows even while that is still loading or
    // couldn't be read.
    if (records.entries.some(isDisputed)) return { text: 'Almadığını bildirdi', tone: 'uyari' };
    // Compared with undefined because 0 is a known balance and has a status text of its own.
    if (balance !== undefined) return payListStatus(profile, balance);
    return { text: failed ? 'Bakiye okunamadı' : '…', tone: 'sonuk' };
  }
  const { text, tone } = status();
  // Entries may have been added or cancelled on the account page, so the balance is read again
  // after it.
  const openAccount = () => pushScreen(staffAccountPage, { uid }).then(retry);
  async function pay() {
    // The balance is what the form proposes; it is undefined as long as no summary has been
    // loaded.
    const proposal = { isAdvance: false, proposed: balance };
    // A form that was left without a payment changes nothing, so the balance isn't read again.
    if (await askStaffAdvanceOrPayment(repository, person, proposal)) retry();
  }

  return (
    <RowsCard hasWideEdge>
      <ListRow
        isEntry
        title={name}
        detail={payListSubtitle(profile, business)}
        trailing={<StatusNote tone={tone}>{text}</StatusNote>}
        onTap={openAccount}
      />
      {mayPayStaffMember(viewer, uid) && (
        <div className={styles.actions}>
          <Button variant={isOwed ? 'contained' : 'outlined'} onClick={pay}>
            {isOwed ? `Ödeme yap · ${formatLira(balance)}` : 'Ödeme yap'}
          </Button>
          <Button
            variant="outlined"
            onClick={() => editPayArrangement(repository, payArrangementOptions(business, person, profile))}
          >
            Ücret
          </Button>
        </div>
      )}
    </RowsCard>
  );
}
