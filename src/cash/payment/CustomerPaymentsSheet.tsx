import { EMPTY } from 'rxjs';
import { useAppState, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { confirmCancelCollection } from '#/cash/cancel/confirmCancelCollection';
import { paymentRowTexts } from '#/cash/payment/paymentRowTexts';
import { watchCollectionsOfCustomer } from '#/data/cashQueries';
import { watchJobsOfCustomer } from '#/data/jobQueries';
import { watchQuotesOfCustomer } from '#/data/quoteQueries';
import { useWatch } from '#/data/useWatch';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { compareByDateDescending } from '#/kit/text/order';
import { EmptyState } from '#/kit/views/EmptyState';
import { LedgerEntryRow } from '#/kit/views/LedgerEntryRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { isSalesRepresentative } from '#/model/user';
import IconPayments from '~icons/ic/outline-payments';
import styles from './payment.module.css';

/** All that a customer has paid. Who keeps the cash desk takes back what was entered by mistake. */
export function CustomerPaymentsSheet({ customer }: { customer: CustomerRecord; close: () => void }) {
  const { repository } = useAppState();
  const { usesCashDesk, seesJobs, usesQuotes } = useRights();
  const hasNoCashDesk = isSalesRepresentative(repository.business);
  const key = [repository, customer.id, seesJobs, usesQuotes];
  const payments = useQuery(watchCollectionsOfCustomer, customer.id);
  const jobs = useWatch(() => (seesJobs ? watchJobsOfCustomer(repository, customer.id) : EMPTY), key);
  const quotes = useWatch(() => (usesQuotes ? watchQuotesOfCustomer(repository, customer.id) : EMPTY), key);

  function content() {
    if (payments.error) {
      return <Problem>Ödemeler okunamadı; internet bağlantını kontrol et.</Problem>;
    }
    if (!payments.value) return <LoadingView />;
    if (payments.value.length === 0) {
      return <EmptyState icon={IconPayments} message="Bu müşteriden alınmış ödeme yok." />;
    }
    return payments.value
      .toSorted(compareByDateDescending)
      .map((one) => (
        <LedgerEntryRow
          key={one.id}
          badge="₺"
          {...paymentRowTexts(one, jobs.value ?? [], quotes.value ?? [], repository.business)}
          amount={one.tutar}
          isIncome
          isCancelled={one.iptal !== null}
          {...(usesCashDesk &&
            !one.iptal && { onCancel: () => confirmCancelCollection(one, !hasNoCashDesk) })}
        />
      ));
  }

  return (
    <SheetFrame title={`${customerDisplayName(customer)} · alınan ödemeler`}>
      {usesCashDesk && (
        <Note>
          Yanlış girilen ödemeyi satırının menüsünden iptal et;{hasNoCashDesk ? '' : ' kasadan düşer,'} tutar
          işin kalanına geri eklenir.
        </Note>
      )}
      <div className={styles.payments}>{content()}</div>
    </SheetFrame>
  );
}
