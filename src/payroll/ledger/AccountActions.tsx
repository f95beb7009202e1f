/*
 * Draws the buttons with which a member's account is written on: the payment and the advance in
 * front, the rarer bonus, pay arrangement and opening balance in a menu. It keeps no state and
 * writes nothing itself. Each button starts an action with the repository and the member, and that
 * action does the asking.
 */
import Button from '@mui/material/Button';
import type { DataRepository } from '#/data/repository';
import { MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { formatLira } from '#/kit/text/money';
import type { StaffPayProfile } from '#/model/payProfile';
import { recordBonus } from '#/payroll/actions/recordBonus';
import { recordOpeningBalance } from '#/payroll/actions/recordOpeningBalance';
import { editPayArrangement } from '#/payroll/arrangement/editPayArrangement';
import { payArrangementOptions } from '#/payroll/arrangement/payArrangementOptions';
import type { AccountMember } from '#/payroll/ledger/accountMember';
import { askStaffAdvanceOrPayment } from '#/payroll/payment/askStaffAdvanceOrPayment';
import IconBadge from '~icons/ic/outline-badge';
import IconGift from '~icons/ic/outline-card-giftcard';
import IconFlag from '~icons/ic/outline-flag';
import styles from './AccountActions.module.css';

interface AccountActionsProps {
  repository: DataRepository;
  member: AccountMember;
  /**
   * Undefined while it is not known; the component then counts with 0, so the payment button shows
   * no amount.
   */
  balance: number | undefined;
  profile: StaffPayProfile | undefined;
}

/** For those who pay him. */
export function AccountActions({ repository, member, balance = 0, profile }: AccountActionsProps) {
  // Payment and advance share one question and differ in isAdvance. Only a payment proposes an
  // amount, namely the whole open balance; an advance leaves proposed undefined.
  const startStaffPayment = (isAdvance: boolean, proposed?: number) =>
    askStaffAdvanceOrPayment(repository, member, { isAdvance, proposed });
  // The options are built at the click, from the business, member and profile of the latest
  // render.
  const openPayArrangement = () =>
    editPayArrangement(repository, payArrangementOptions(repository.business, member, profile));
  // The amount stands on the button from 1 lira up: 1500 is shown, 0.4 or a negative balance is
  // not. The proposal passed on is the balance itself in each case.
  return (
    <div className={styles.actions}>
      <Button variant="contained" onClick={() => startStaffPayment(false, balance)}>
        {balance >= 1 ? `Ödeme yap · ${formatLira(balance)}` : 'Ödeme yap'}
      </Button>
      <Button variant="outlined" onClick={() => startStaffPayment(true)}>
        Avans ver
      </Button>
      <MoreActionsMenu
        tooltip="Diğer"
        actions={[
          { label: 'Prim yaz', icon: IconGift, onSelected: () => recordBonus(repository, member) },
          { label: 'Ücret şekli', icon: IconBadge, onSelected: openPayArrangement },
          {
            label: 'Açılış bakiyesi yaz',
            icon: IconFlag,
            onSelected: () => recordOpeningBalance(repository, member),
          },
        ]}
      />
    </div>
  );
}
