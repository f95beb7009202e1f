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
import IconPayments from '~icons/ic/outline-payments';
import IconSavings from '~icons/ic/outline-savings';
import styles from './AccountActions.module.css';

interface AccountActionsProps {
  repository: DataRepository;
  member: AccountMember;
  balance: number | undefined;
  profile: StaffPayProfile | undefined;
}

/** For those who pay him. */
export function AccountActions({ repository, member, balance = 0, profile }: AccountActionsProps) {
  const startStaffPayment = (isAdvance: boolean, proposed?: number) =>
    askStaffAdvanceOrPayment(repository, member, { isAdvance, proposed });
  const openPayArrangement = () =>
    editPayArrangement(repository, payArrangementOptions(repository.business, member, profile));
  return (
    <div className={styles.actions}>
      <Button
        variant="contained"
        startIcon={<IconPayments />}
        onClick={() => startStaffPayment(false, balance)}
      >
        {balance >= 1 ? `Ödeme yap · ${formatLira(balance)}` : 'Ödeme yap'}
      </Button>
      <Button variant="outlined" startIcon={<IconSavings />} onClick={() => startStaffPayment(true)}>
        Avans ver
      </Button>
      <Button variant="outlined" startIcon={<IconGift />} onClick={() => recordBonus(repository, member)}>
        Prim yaz
      </Button>
      <MoreActionsMenu
        tooltip="Diğer"
        actions={[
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
