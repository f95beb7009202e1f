import Button from '@mui/material/Button';
import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { useCustomer } from '#/account/useCustomer';
import { CustomerActionBar } from '#/customers/card/CustomerActionBar';
import { CustomerActions } from '#/customers/card/CustomerActions';
import { CustomerSections } from '#/customers/card/CustomerSections';
import { useCustomerTasks } from '#/customers/card/useCustomerTasks';
import { createCustomer } from '#/customers/customerWrites';
import { type CustomerPageProps, customerPage } from '#/customers/pages';
import { pageWidths } from '#/kit/frames/PageScaffold';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { replaceScreen } from '#/kit/pages/pageStack';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import IconPersonOff from '~icons/ic/outline-person-off';

interface CustomerDetailPageProps extends CustomerPageProps {
  /** Beside the list of customers, without a bar of its own. */
  embedded?: boolean;
}

/** One customer: how to reach him, what he owes, his devices and his history. */
export function CustomerDetailPage({ customerId, entered, embedded = false }: CustomerDetailPageProps) {
  const stored = useCustomer(customerId);
  const [wasThere, setWasThere] = useState(false);
  if (stored && !wasThere) setWasThere(true);
  const customer = stored === undefined ? entered : stored;
  if (customer) return <FoundCustomer key={customerId} customer={customer} embedded={embedded} />;
  const missing =
    entered && !wasThere ? (
      <UnsavedCustomer entered={entered} />
    ) : (
      <MissingCustomer isLoaded={customer === null} />
    );
  if (embedded) return missing;
  return (
    <>
      <TopBar title="Müşteri" pageWidth="880px" />
      {missing}
    </>
  );
}

function FoundCustomer({ customer, embedded }: { customer: CustomerRecord; embedded: boolean }) {
  const isWide = useIsWideLayout();
  const tasks = useCustomerTasks(customer);
  const sections = <CustomerSections customer={customer} embedded={embedded} tasks={tasks} />;
  if (embedded) return sections;
  return (
    <>
      <TopBar title="Müşteri" actions={<CustomerActions customer={customer} onDark />} />
      <PageWidthBox maxWidth={pageWidths.liste}>{sections}</PageWidthBox>
      {!isWide && <CustomerActionBar tasks={tasks} />}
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

/** A phone without room keeps nobody new; what was typed is still here. */
function UnsavedCustomer({ entered }: { entered: CustomerRecord }) {
  const { repository } = useAppState();
  function saveAgain() {
    createCustomer(repository, entered);
    void replaceScreen(customerPage, { customerId: entered.id, entered });
  }
  return (
    <EmptyState
      icon={IconPersonOff}
      title="Müşteri kaydedilmedi"
      message={`${customerDisplayName(entered)} için yazdıkların duruyor. Cihazda yer aç, sonra yeniden dene.`}
      action={
        <Button variant="contained" onClick={saveAgain}>
          Yeniden dene
        </Button>
      }
    />
  );
}
