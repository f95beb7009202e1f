/*
 * Shows one wholesaler's account: the debt, ways to reach him, buttons for new movements, and the
 * movements themselves. The outer component watches the supplier list and this supplier's
 * movements and chooses between error, loading, account and not found. The inner one is drawn once
 * both have arrived; it works out the balance first, then from it which purchases are still owed,
 * and tells each row. Adding, editing and cancelling are handed to functions that open a dialog
 * and write, so no copy of the records is kept here.
 */
import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchSuppliers, watchSupplierTransactions } from '#/data/purchaseQueries';
import type { WholeList } from '#/data/watchWholeList';
import { ActionButton } from '#/kit/controls/ActionButton';
import { BarAction } from '#/kit/controls/BarAction';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowList } from '#/kit/frames/RowList';
import { TopBar } from '#/kit/frames/TopBar';
import { callPhone, openWhatsAppChat } from '#/kit/outside/outside';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLiraIfKnown } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import type { SupplierRecord } from '#/model/supplier';
import { paidOnTheSpot, type SupplierMovement, unpaidPurchases } from '#/model/supplierMovement';
import { invoiceEditorPage } from '#/purchasing/pages';
import { addSupplierMovement } from '#/purchasing/wholesalers/addSupplierMovement';
import { confirmCancelSupplierMovement } from '#/purchasing/wholesalers/confirmCancelSupplierMovement';
import { SupplierMovementRow } from '#/purchasing/wholesalers/SupplierMovementRow';
import { editWholesaler } from '#/purchasing/wholesalers/saveWholesaler';
import { useSupplierBalance } from '#/purchasing/wholesalers/useSupplierBalance';
import IconCard from '~icons/ic/outline-credit-card';
import IconScanner from '~icons/ic/outline-document-scanner';
import IconPayments from '~icons/ic/outline-payments';
import IconReceipt from '~icons/ic/outline-receipt-long';
import IconCart from '~icons/ic/outline-shopping-cart';
import IconSearchOff from '~icons/ic/round-search-off';
import styles from './WholesalerAccountScreen.module.css';

export function WholesalerAccountScreen({ supplierId }: { supplierId: string }) {
  const suppliers = useQuery(watchSuppliers);
  // The account below lists these records as they come, without filtering, so the id must be
  // passed here.
  const movements = useQuery(watchSupplierTransactions, supplierId);
  // Undefined both while the list is loading and when the id isn't in it. The branches below tell
  // the two apart by suppliers.value.
  const supplier = suppliers.value?.find(({ id }) => id === supplierId);

  // Asks for both again, as the one error view stands for a failure of either.
  function retry() {
    suppliers.retry();
    movements.retry();
  }

  // The order of the branches matters: an error wins over values already loaded, and "not found"
  // comes last, so it can't flash up while a list is still on its way. Until the supplier is
  // known, the bar has a general title and no invoice button.
  return (
    <>
      <TopBar
        title={supplier?.ad ?? 'Toptancı'}
        actions={
          supplier && (
            <BarAction
              label="Fatura gir"
              icon={IconScanner}
              onClick={() => void pushScreen(invoiceEditorPage, { supplierId })}
            />
          )
        }
      />
      {suppliers.error || movements.error ? (
        <ReadErrorView title="Toptancının hesabı açılamadı" onRetry={retry} />
      ) : !suppliers.value || !movements.value ? (
        <LoadingView />
      ) : supplier ? (
        <PageWidthBox>
          <WholesalerAccount supplier={supplier} movements={movements.value} />
        </PageWidthBox>
      ) : (
        <EmptyState icon={IconSearchOff} message="Kayıt bulunamadı." />
      )}
    </>
  );
}

interface WholesalerAccountProps {
  supplier: SupplierRecord;
  movements: WholeList<SupplierMovement>;
}

/**
 * Drawn only with a found supplier and a loaded movement list, so neither needs a check here. The
 * list may still be incomplete: an empty one claims that there are no purchases only if isComplete
 * holds.
 */
function WholesalerAccount({ supplier, movements }: WholesalerAccountProps) {
  const { repository } = useAppState();
  // One moment for all rows, so that they judge their due dates alike.
  const now = useNow();
  const { id, tel, adres } = supplier;
  const own = movements.records;
  // Undefined while only the server could tell.
  const balance = useSupplierBalance(movements, id);
  // An unknown balance counts as 0 here, while the heading is given the undefined itself. Rows are
  // looked up with has(movement), which goes by object identity, so the rows must be drawn from
  // the very objects in own, not from copies.
  const unpaid = unpaidPurchases(own, balance ?? 0);
  // A number of nothing but spaces disables both the call and the WhatsApp button.
  const hasPhone = tel.trim() !== '';
  // Called while drawing, it only returns the click handler for that kind; the dialog opens on the
  // click.
  const add = (tur: SupplierMovement['tur']) => () => addSupplierMovement(repository, supplier, tur);
  return (
    <div className={styles.body}>
      <div className={styles.head}>
        <div className={styles.balance}>
          <b>Borç {formatLiraIfKnown(balance)}</b>
          <small>{joinNonBlankWithDot([tel.trim(), adres.trim()])}</small>
        </div>
        <div className={styles.contact}>
          <Button variant="outlined" onClick={() => editWholesaler(repository, supplier)}>
            Düzenle
          </Button>
          <Button variant="outlined" disabled={!hasPhone} onClick={() => callPhone(tel)}>
            Ara
          </Button>
          <Button variant="outlined" disabled={!hasPhone} onClick={() => openWhatsAppChat(tel)}>
            WhatsApp
          </Button>
        </div>
      </div>
      <div className={styles.actions}>
        <ActionButton variant="contained" startIcon={<IconCart />} onClick={add('alis')}>
          Alış
        </ActionButton>
        <ActionButton variant="outlined" startIcon={<IconPayments />} onClick={add('odeme')}>
          Ödeme
        </ActionButton>
        <ActionButton variant="outlined" startIcon={<IconCard />} onClick={add('pos')}>
          Müşteri kartı çekildi
        </ActionButton>
      </div>
      <Note>
        Uygulamada ödeme alınırken "Toptancı POS" ve bu toptancı seçildiyse kart ödemesi buraya otomatik
        yazılır; elle yalnız uygulama dışında çekileni ekle.
      </Note>
      {own.length === 0 && movements.isComplete && (
        <EmptyState
          icon={IconReceipt}
          message="Bu toptancıdan henüz alış yok. Faturayı okut ya da elle gir."
        />
      )}
      {own.length > 0 && (
        <RowList>
          {own.map((movement) => (
            <SupplierMovementRow
              key={movement.id}
              movement={movement}
              isUnpaid={unpaid.has(movement)}
              now={now}
              onCancel={() =>
                confirmCancelSupplierMovement(repository, supplier, movement, paidOnTheSpot(own)(movement))
              }
            />
          ))}
        </RowList>
      )}
    </div>
  );
}
