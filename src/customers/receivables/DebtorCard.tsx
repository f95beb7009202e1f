import { memo } from 'react';
import { useAppState } from '#/account/appState';
import { noticeOfReturnableJob } from '#/cash/payment/customerDebts';
import { takePaymentForJob } from '#/cash/payment/takePaymentForJob';
import { customerPage } from '#/customers/pages';
import { DebtActions } from '#/customers/receivables/DebtActions';
import { type Debtor, debtorLines } from '#/customers/receivables/debtors';
import { useLive } from '#/data/useLive';
import { RowsCard } from '#/kit/frames/RowsCard';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import { customerNameById, distinctionOfCustomer, findCustomerById } from '#/model/customer';
import { jobWorkSummary } from '#/model/job';
import styles from './ReceivablesPage.module.css';

/** What a customer owes for jobs. Several debts are settled on his own page. */
export const DebtorCard = memo(function DebtorCard({ debtor }: { debtor: Debtor }) {
  const session = useAppState();
  const customers = useLive(session.customers) ?? [];
  const { id, jobs, owed } = debtor;
  const [job, ...others] = jobs;
  const only = others.length === 0 ? job : undefined;
  const customer = findCustomerById(customers, id);
  const isKnown = customer !== undefined;
  const distinction = customer && distinctionOfCustomer(customers, customer);
  const lines = [...(distinction ? [distinction] : []), ...debtorLines(debtor, new Date())];
  const openCard = () => void pushScreen(customerPage, { customerId: id });
  const settle = () => (only ? takePaymentForJob(session.repository, only) : openCard());
  return (
    <RowsCard hasWideEdge>
      <ListRow
        title={customerNameById(customers, id)}
        detail={lines.map((line) => (
          <span key={line} className={styles.line}>
            {line}
          </span>
        ))}
        trailing={<RowAmount color="var(--warning)">{formatLira(owed)}</RowAmount>}
        {...(isKnown && { onTap: openCard })}
      />
      <DebtActions
        customerId={id}
        customerName={customerNameById(customers, id)}
        amount={owed}
        title={only ? jobWorkSummary(only) : ''}
        onPay={isKnown ? settle : undefined}
        notice={() => noticeOfReturnableJob(session.repository, jobs)}
      />
    </RowsCard>
  );
});
