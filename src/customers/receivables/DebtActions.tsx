import { useAppState, useRights } from '#/account/appState';
import { sendPaymentReminder } from '#/customers/receivables/sendPaymentReminder';
import { ActionButton } from '#/kit/controls/ActionButton';
import IconChat from '~icons/ic/outline-chat';
import IconPayments from '~icons/ic/outline-payments';
import styles from './ReceivablesPage.module.css';

interface DebtActionsProps {
  customerId: string;
  amount: number;
  title: string;
  /** Without it there is nobody to take money from. */
  onPay: (() => unknown) | undefined;
}

export function DebtActions({ onPay, ...debt }: DebtActionsProps) {
  const session = useAppState();
  const { takesPayments } = useRights();
  return (
    <div className={styles.actions}>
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
