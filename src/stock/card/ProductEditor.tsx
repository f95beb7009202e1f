import Button from '@mui/material/Button';
import { useAppState, useRights } from '#/account/appState';
import { IconAction } from '#/kit/controls/IconAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageForm } from '#/kit/frames/PageForm';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import type { StockCardRecord } from '#/model/stockCard';
import { isSalesRepresentative } from '#/model/user';
import { confirmArchive, setStockCardArchived } from '#/stock/card/archiveProduct';
import { SalesProductFields } from '#/stock/card/SalesProductFields';
import { SimpleProductFields } from '#/stock/card/SimpleProductFields';
import { TeamProductFields } from '#/stock/card/TeamProductFields';
import { useProductEditor } from '#/stock/card/useProductEditor';
import { showStockInDialog } from '#/stock/goodsIn/showStockInDialog';
import { stockMovementsPage } from '#/stock/pages';
import IconArchive from '~icons/ic/outline-inventory-2';
import IconUnarchive from '~icons/ic/outline-unarchive';
import IconAdd from '~icons/ic/round-add';
import IconMovements from '~icons/ic/round-swap-vert';

interface ProductEditorProps {
  card?: StockCardRecord | undefined;
  initialBarcode?: string | undefined;
  isForQuotes: boolean;
}

export function ProductEditor({ card, initialBarcode, isForQuotes }: ProductEditorProps) {
  const editor = useProductEditor({ card, initialBarcode, isForQuotes });
  const { repository } = useAppState();
  const { managesStock } = useRights();
  const Fields = isForQuotes ? SalesProductFields : editor.isTeam ? TeamProductFields : SimpleProductFields;
  const takesGoods = card?.aktif && !isForQuotes && card.kartTuru !== 'hizmet' && managesStock;
  return (
    <UnsavedChangesGuard isDirty={editor.isDirty}>
      <TopBar
        title={titleOf(card, isForQuotes)}
        actions={card && <CardActions card={card} isForQuotes={isForQuotes} />}
      />
      <PageWidthBox>
        <PageForm onSubmit={editor.save}>
          {takesGoods && (
            <Button
              variant="outlined"
              startIcon={<IconAdd />}
              onClick={() => showStockInDialog(card, repository)}
            >
              Stok girişi
            </Button>
          )}
          <Fields editor={editor} />
        </PageForm>
      </PageWidthBox>
      <BottomActionBar
        primaryLabel={saveLabel(editor)}
        onPrimary={editor.awaitsPrice && editor.salePriceMissing ? undefined : editor.save}
        statusText={editor.problem ?? undefined}
      />
    </UnsavedChangesGuard>
  );
}

function saveLabel({ awaitsPrice, salePriceMissing }: ReturnType<typeof useProductEditor>): string {
  if (!awaitsPrice) return 'Kaydet';
  return salePriceMissing ? 'Satış fiyatını yaz' : 'Fiyatı yaz ve onayla';
}

function titleOf(card: StockCardRecord | undefined, isForQuotes: boolean): string {
  if (!card) return 'Ürün ekle';
  if (isForQuotes) return card.ad;
  return card.aktif ? 'Ürünü düzenle' : 'Arşivdeki ürün';
}

function CardActions({ card, isForQuotes }: { card: StockCardRecord; isForQuotes: boolean }) {
  const { repository } = useAppState();
  const { managesStock, accountsStock } = useRights();
  const { close, isOpen } = usePage();
  if (!managesStock && !accountsStock) return null;

  async function confirmArchiveStockCard() {
    if (!(await confirmArchive(card, isForQuotes)) || !isOpen()) return;
    setStockCardArchived(card.id, true, repository);
    close();
    showSnackMessage(`${card.ad} arşive alındı.`);
  }

  function unarchiveStockCard() {
    setStockCardArchived(card.id, false, repository);
    close();
    showSnackMessage(`${card.ad} arşivden çıkarıldı.`);
  }

  return (
    <>
      {!isSalesRepresentative(repository.business) && (
        <IconAction
          label="Hareketler"
          icon={IconMovements}
          onClick={() => void pushScreen(stockMovementsPage, { cardId: card.id })}
        />
      )}
      {card.aktif ? (
        <IconAction label="Arşive al" icon={IconArchive} onClick={confirmArchiveStockCard} />
      ) : (
        <IconAction label="Arşivden çıkar" icon={IconUnarchive} onClick={unarchiveStockCard} />
      )}
    </>
  );
}
