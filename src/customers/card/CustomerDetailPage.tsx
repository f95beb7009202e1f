import { useAppState } from '#/account/appState';
import { CustomerActions } from '#/customers/card/CustomerActions';
import { CustomerSections } from '#/customers/card/CustomerSections';
import { useLive } from '#/data/useLive';
import { pageWidths } from '#/kit/frames/PageScaffold';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { findCustomerById } from '#/model/customer';
import IconPersonOff from '~icons/ic/outline-person-off';

interface CustomerDetailPageProps {
  customerId: string;
  /** Beside the list of customers, without a bar of its own. */
  embedded?: boolean;
}

/** One customer: how to reach him, what he owes, his devices and his history. */
export function CustomerDetailPage({ customerId, embedded = false }: CustomerDetailPageProps) {
  const customers = useLive(useAppState().customers);
  const customer = findCustomerById(customers ?? [], customerId);
  const body = customer ? (
    <CustomerSections key={customerId} customer={customer} embedded={embedded} />
  ) : (
    <MissingCustomer isLoaded={customers !== undefined} />
  );
  if (embedded) return body;
  return (
    <>
      <TopBar title="Müşteri" actions={customer && <CustomerActions customer={customer} onDark />} />
      <PageWidthBox maxWidth={pageWidths.liste}>{body}</PageWidthBox>
    </>
  );
}

function MissingCustomer({ isLoaded }: { isLoaded: boolean }) {
  if (!isLoaded) return <LoadingView />;
  return (
    <EmptyState
      icon={IconPersonOff}
      title="Müşteri bulunamadı"
      message="Kart silinmiş ya da artık sana görünmüyor olabilir. Müşteriler listesinden arayabilirsin."
    />
  );
}
