import { useAppState, useRights } from '#/account/appState';
import { type Debt, overpaidText, sendPaymentReminder } from '#/customers/receivables/sendPaymentReminder';
import { useAmountToAsk } from '#/customers/receivables/useAmountToAsk';
import { ActionButton } from '#/kit/controls/ActionButton';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import IconChat from '~icons/ic/outline-chat';
import IconPayments from '~icons/ic/outline-payments';
import styles from './ReceivablesPage.module.css';

interface DebtActionsProps extends Debt {
  customerName: string;
  /** Without it there is nobody to take money from. */
  onPay: (() => unknown) | undefined;
  /** What has to be known before he is asked. */
  notice: () => string | undefined | Promise<string | undefined>;
}

export function DebtActions({ customerName, onPay, notice, ...debt }: DebtActionsProps) {
  const session = useAppState();
  const { takesPayments } = useRights();
  const asked = useAmountToAsk(debt);

  async function askForPayment() {
    const text = await notice();
    const question = { title: 'Cayma süresi bitmedi', yes: 'Yine de iste', destructive: false };
    if (!text || (await confirmAction({ ...question, text }))) await sendPaymentReminder(session, debt);
  }

  return (
    <div className={styles.actions}>
      {asked && asked.overpaid > 0 && <p className={styles.overpaid}>{overpaidText(asked)}</p>}
      {takesPayments && onPay && (
        <ActionButton aria-label={`Ödeme al: ${customerName}`} startIcon={<IconPayments />} onClick={onPay}>
          Ödeme al
        </ActionButton>
      )}
      <ActionButton
        aria-label={`Ödeme iste: ${customerName}`}
        startIcon={<IconChat />}
        onClick={askForPayment}
      >
        Ödeme iste
      </ActionButton>
    </div>
  );
}
