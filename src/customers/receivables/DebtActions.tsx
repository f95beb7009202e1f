import { useAppState, useRights } from '#/account/appState';
import { type Debt, overpaidText, sendPaymentReminder } from '#/customers/receivables/sendPaymentReminder';
import { useAmountToAsk } from '#/customers/receivables/useAmountToAsk';
import { ActionButton } from '#/kit/controls/ActionButton';
import IconChat from '~icons/ic/outline-chat';
import IconPayments from '~icons/ic/outline-payments';
import styles from './ReceivablesPage.module.css';

interface DebtActionsProps extends Debt {
  /** Without it there is nobody to take money from. */
  onPay: (() => unknown) | undefined;
}

export function DebtActions({ onPay, ...debt }: DebtActionsProps) {
  const session = useAppState();
  const { takesPayments } = useRights();
  const asked = useAmountToAsk(debt);
  return (
    <div className={styles.actions}>
      {asked && asked.overpaid > 0 && <p className={styles.overpaid}>{overpaidText(asked)}</p>}
      {takesPayments && onPay && (
        <ActionButton startIcon={<IconPayments />} onClick={onPay}>
          Ödeme al
        </ActionButton>
      )}
      <ActionButton startIcon={<IconChat />} onClick={() => sendPaymentReminder(session, debt)}>
        Ödeme iste
      </ActionButton>
    </div>
  );
}
