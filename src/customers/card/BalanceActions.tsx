import Button from '@mui/material/Button';
import { useAppState, useRights } from '#/account/appState';
import { customerStatementPage } from '#/cash/pages';
import { CustomerPaymentsSheet } from '#/cash/payment/CustomerPaymentsSheet';
import { collectOpenDebtsPayment } from '#/cash/payment/collectOpenDebtsPayment';
import type { CustomerBalance } from '#/customers/card/customerBalance';
import { debtEntryPage } from '#/jobs/pages';
import { ActionButton } from '#/kit/controls/ActionButton';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import type { CustomerRecord } from '#/model/customer';
import { isSalesRepresentative } from '#/model/user';
import IconNote from '~icons/ic/outline-note-add';
import IconPayments from '~icons/ic/outline-payments';
import IconReceipt from '~icons/ic/outline-receipt-long';
import IconStatement from '~icons/ic/outline-summarize';

interface BalanceActionsProps {
  customer: CustomerRecord;
  balance: CustomerBalance;
}

/** What can be done about a customer's balance, for those who keep the cash desk. */
export function BalanceActions({ customer, balance }: BalanceActionsProps) {
  const { repository } = useAppState();
  if (!useRights().usesCashDesk) return null;
  return (
    <>
      {!isSalesRepresentative(repository.person) && (
        <>
          {balance.owesOnJobs && (
            <ActionButton
              variant="contained"
              startIcon={<IconPayments />}
              onClick={() => collectOpenDebtsPayment(repository, customer)}
            >
              Ödeme al
            </ActionButton>
          )}
          <Button
            variant="outlined"
            startIcon={<IconNote />}
            onClick={() => pushScreen(debtEntryPage, { customer })}
          >
            Borç yaz
          </Button>
          <Button
            variant="outlined"
            startIcon={<IconStatement />}
            onClick={() => pushScreen(customerStatementPage, { customerId: customer.id })}
          >
            Ekstre
          </Button>
        </>
      )}
      {balance.hasPayments && (
        <Button
          variant="outlined"
          startIcon={<IconReceipt />}
          onClick={() => openDialog(CustomerPaymentsSheet, { customer })}
        >
          Alınan ödemeler
        </Button>
      )}
    </>
  );
}
