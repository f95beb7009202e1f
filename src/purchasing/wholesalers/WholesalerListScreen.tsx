/*
 * Lists the wholesalers with what is owed to each, below the total, and leads to their accounts,
 * the purchase invoices and the dialog for a new one. Two watched queries feed it, the suppliers
 * and the movements of all of them. An error in either replaces the list, and until both have
 * arrived a loading view is shown. The single movement list is passed to every balance label,
 * which picks out its own supplier's part.
 */
import { useAppState } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchSuppliers, watchSupplierTransactions } from '#/data/purchaseQueries';
import type { WholeList } from '#/data/watchWholeList';
import { BarAction } from '#/kit/controls/BarAction';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowsCard } from '#/kit/frames/RowsCard';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { EmptyState } from '#/kit/views/EmptyState';
import { ListRow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import type { SupplierRecord } from '#/model/supplier';
import type { SupplierMovement } from '#/model/supplierMovement';
import { purchaseInvoicesPage, wholesalerPage } from '#/purchasing/pages';
import { SupplierBalanceLabel } from '#/purchasing/wholesalers/SupplierBalanceLabel';
import { addWholesaler } from '#/purchasing/wholesalers/saveWholesaler';
import IconAddBusiness from '~icons/ic/outline-add-business';
import IconTruck from '~icons/ic/outline-local-shipping';
import IconReceipt from '~icons/ic/outline-receipt-long';

export function WholesalerListScreen() {
  const { repository } = useAppState();
  const suppliers = useQuery(watchSuppliers);
  // Asked without an id, so one list serves the total and all rows. If it may be cut off, each
  // label asks the server for its own sum: with 40 wholesalers that makes 41 requests, one of them
  // for the total.
  const movements = useQuery(watchSupplierTransactions);
  // The add button depends on this alone, so it is there even while the movements are loading or
  // have failed. The dialog needs the list to notice a name that is already recorded.
  const known = suppliers.value;

  // Both are asked again, whichever of them failed.
  function retry() {
    suppliers.retry();
    movements.retry();
  }
  return (
    <>
      <TopBar
        title="Toptancılar"
        actions={
          <BarAction
            label="Alış faturaları"
            icon={IconReceipt}
            onClick={() => void pushScreen(purchaseInvoicesPage)}
          />
        }
      />
      {suppliers.error || movements.error ? (
        <ReadErrorView title="Toptancılar açılamadı" onRetry={retry} />
      ) : (
        <PageWidthBox>
          {suppliers.value && movements.value ? (
            <Wholesalers suppliers={suppliers.value} movements={movements.value} />
          ) : (
            <LoadingView />
          )}
        </PageWidthBox>
      )}
      {known && (
        <FloatingAction
          icon={IconAddBusiness}
          label="Toptancı ekle"
          onPressed={() => addWholesaler(repository, known)}
        />
      )}
    </>
  );
}

interface WholesalersProps {
  suppliers: readonly SupplierRecord[];
  movements: WholeList<SupplierMovement>;
}

/**
 * Gets loaded values only, so an empty supplier list means that none is recorded, not that it is
 * still loading.
 */
function Wholesalers({ suppliers, movements }: WholesalersProps) {
  if (suppliers.length === 0)
    return (
      <EmptyState
        icon={IconTruck}
        title="Toptancı yok"
        message="Malzeme aldığın toptancıyı ekle; borcun ve ödemelerin burada tutulur."
      />
    );
  // The total has no supplierId and so adds up every movement, including those of a supplier who
  // isn't in the list. It can therefore differ from the sum of the rows.
  return (
    <PageColumn>
      <SupplierBalanceLabel movements={movements} prefix="Toptancılara toplam borç " />
      <RowsCard>
        {suppliers.map(({ id, ad, tel }) => (
          <ListRow
            key={id}
            title={ad}
            detail={tel}
            trailing={<SupplierBalanceLabel movements={movements} supplierId={id} />}
            onTap={() => pushScreen(wholesalerPage, { supplierId: id })}
          />
        ))}
      </RowsCard>
    </PageColumn>
  );
}
