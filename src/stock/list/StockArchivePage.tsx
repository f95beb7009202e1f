/*
 * Lists the archived stock cards and lets each be put back. The rows come from the live list of
 * passive cards, and restoring only calls setStockCardArchived; the page keeps no list of its own
 * that would have to be changed along with it.
 */
import Button from '@mui/material/Button';
import { useAppState, useCurrentUser } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { ListRow } from '#/kit/views/ListRow';
import { LongList } from '#/kit/views/LongList';
import type { StockCardRecord } from '#/model/stockCard';
import { stockAvailabilityText } from '#/model/stockLevel';
import { isSalesRepresentative } from '#/model/user';
import { setStockCardArchived } from '#/stock/card/archiveProduct';
import IconArchive from '~icons/ic/outline-archive';
import styles from './StockList.module.css';

/** Products that were taken off the lists. */
export function StockArchivePage() {
  const { repository, passiveStockCards } = useAppState();
  const cards = useLive(passiveStockCards);
  // Sales representatives see the name only; the detail is false for them, so no quantity is
  // shown.
  const countsStock = !isSalesRepresentative(useCurrentUser());

  // Passes false to take the card out of the archive. The call isn't awaited, so the message
  // appears at once.
  function restoreArchivedCard({ id, ad }: StockCardRecord) {
    setStockCardArchived(id, false, repository);
    showSnackMessage(`${ad} arşivden geri alındı.`);
  }

  // The empty text and the list exclude each other by the same length, so the frame of rows is
  // never drawn around nothing.
  return (
    <>
      <TopBar title="Stok arşivi" />
      <PageWidthBox>
        <div className={styles.list}>
          {cards.length === 0 && <EmptyState icon={IconArchive} message="Arşivde kart yok." />}
          {cards.length > 0 && (
            <AlignedRows>
              <LongList items={cards} rowHeight={58}>
                {(card) => (
                  <ListRow
                    title={card.ad}
                    detail={countsStock && stockAvailabilityText(card)}
                    trailing={<Button onClick={() => restoreArchivedCard(card)}>Geri al</Button>}
                  />
                )}
              </LongList>
            </AlignedRows>
          )}
        </div>
      </PageWidthBox>
    </>
  );
}
