import Button from '@mui/material/Button';
import { useDeferredValue, useMemo, useState } from 'react';
import { useAppState, useRights } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { type MenuAction, MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { SearchField } from '#/kit/controls/SearchField';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { compareTurkish, toLowerCaseTr } from '#/kit/text/turkish';
import { EmptyState } from '#/kit/views/EmptyState';
import type { StockCardRecord } from '#/model/stockCard';
import { showStockInDialog } from '#/stock/goodsIn/showStockInDialog';
import { PendingCardsPanel } from '#/stock/list/PendingCardsPanel';
import type { StockFigures } from '#/stock/list/stockFigures';
import { productPage } from '#/stock/pages';
import { stockCardValue } from '#/stock/stockCardValue';
import { ToggleChip } from '#/stock/ToggleChip';
import { ColumnsButton } from '#/stock/table/ColumnsButton';
import { DropdownFilterChip } from '#/stock/table/DropdownFilterChip';
import { exportStockListXlsx } from '#/stock/table/exportStockListXlsx';
import { useColumnChoice } from '#/stock/table/useColumnChoice';
import { WarehouseTable } from '#/stock/table/WarehouseTable';
import {
  autoHiddenWarehouseColumns,
  availableWarehouseColumns,
  visibleWarehouseColumns,
  warehouseColumnCatalogue,
} from '#/stock/table/warehouseColumns';
import { buildWarehouseRows, toWarehouseRows, type WarehouseView } from '#/stock/table/warehouseRows';
import { useCustodyOfVehicles } from '#/stock/useCustodyOfVehicles';
import { vehicleQuantitiesByCard } from '#/stock/vehicleQuantities';
import IconSearchOff from '~icons/ic/outline-search-off';
import IconAdd from '~icons/ic/round-add';
import IconDownload from '~icons/ic/round-download';
import styles from './WarehouseOverview.module.css';

interface WarehouseOverviewProps {
  /** By name; at least one. */
  cards: readonly StockCardRecord[];
  figures: StockFigures;
  seesStock: boolean;
  query: string;
  onSearch: (query: string) => void;
  view: WarehouseView;
  onViewChanged: (view: WarehouseView) => void;
  actions: readonly MenuAction[];
}

const places = [
  ['hepsi', 'Depo + araçlar'],
  ['depo', 'Ana depoda olan'],
  ['arac', 'Araçlarda olan'],
] as const;
const placeLabels = { hepsi: 'depo + araçlar', depo: 'ana depoda olan', arac: 'araçlarda olan' };

export const firstWarehouseView: WarehouseView = {
  sortBy: 'ad',
  ascending: true,
  category: '',
  place: 'hepsi',
  onlyLow: false,
};

/** The stock on a wide screen: every product with what lies where, what is promised and what it is worth. */
export function WarehouseOverview(overview: WarehouseOverviewProps) {
  const { cards, figures, seesStock, query, onSearch, view, onViewChanged, actions } = overview;
  const { repository, passiveStockCards } = useAppState();
  const rights = useRights();
  const { seesCosts, managesStock, accountsStock } = rights;
  const mayEdit = managesStock || accountsStock;
  const archived = useLive(passiveStockCards);
  const [wantsArchive, showArchive] = useState(false);
  const [choice, choose] = useColumnChoice();
  const { value: custody } = useCustodyOfVehicles();
  const vehicles = useMemo(() => (custody ? vehicleQuantitiesByCard(custody) : undefined), [custody]);
  const searched = useDeferredValue(query);

  const hasArchive = mayEdit && archived.length > 0;
  const inArchive = hasArchive && wantsArchive;
  const rows = useMemo(
    () => buildWarehouseRows(inArchive ? archived : cards, vehicles, searched, view),
    [inArchive, archived, cards, vehicles, searched, view],
  );
  const available = availableWarehouseColumns({
    ...rights,
    seesStock,
    knowsVehicles: vehicles !== undefined,
  });
  const autoHidden = useMemo(
    () => autoHiddenWarehouseColumns(warehouseColumnCatalogue, toWarehouseRows(cards, vehicles)),
    [cards, vehicles],
  );
  const visible = visibleWarehouseColumns(available, choice, autoHidden);
  const categories = useMemo(() => categoriesOf(cards), [cards]);
  const change = (changes: Partial<WarehouseView>) => onViewChanged({ ...view, ...changes });

  const toggleWarehouseSort = (key: string) =>
    change({ sortBy: key, ascending: key === view.sortBy ? !view.ascending : true });

  function exportWarehouseRows() {
    if (rows.length === 0) showSnackMessage('Aktarılacak ürün yok.');
    else void exportStockListXlsx(rows, visible);
  }

  const summary = [
    `${cards.length} kalem`,
    seesCosts && `depo değeri ${formatLira(figures.value)}`,
    seesStock && figures.low > 0 && `${figures.low} kalem azaldı`,
  ];
  return (
    <div className={styles.overview}>
      <div className={styles.tools}>
        <span className={styles.summary}>{summary.filter(Boolean).join(' · ')}</span>
        <ColumnsButton
          available={available}
          visible={visible}
          choice={choice}
          hiddenCount={choice ? 0 : available.filter(({ key }) => autoHidden.has(key)).length}
          onChosen={choose}
        />
        <MoreActionsMenu
          isNamed
          tooltip="Stok işlemleri"
          actions={[
            ...actions,
            { label: "Excel'e aktar", icon: IconDownload, onSelected: exportWarehouseRows },
          ]}
        />
        {mayEdit && (
          <Button
            variant="contained"
            startIcon={<IconAdd />}
            onClick={() => void pushScreen(productPage, {})}
          >
            Ürün ekle
          </Button>
        )}
      </div>
      <div className={styles.filters}>
        <div className={styles.search}>
          <SearchField
            label="Stokta ara"
            placeholder="Ürün, kod ya da toptancı kodu"
            value={query}
            onChanged={onSearch}
          />
        </div>
        <DropdownFilterChip
          label={`Kategori: ${view.category || 'tümü'}`}
          selected={view.category !== ''}
          options={[['', 'Tümü'], ...categories.map((one) => [one, one] as const)]}
          onChosen={(category) => change({ category })}
        />
        {seesStock && vehicles && (
          <DropdownFilterChip
            label={`Yer: ${placeLabels[view.place]}`}
            selected={view.place !== 'hepsi'}
            options={places}
            onChosen={(place) => change({ place })}
          />
        )}
        {seesStock && (
          <ToggleChip
            label={`Yalnız azalanlar (${figures.low})`}
            selected={view.onlyLow}
            onClick={() => change({ onlyLow: !view.onlyLow })}
          />
        )}
        {hasArchive && (
          <ToggleChip
            label={`Arşivdekiler (${archived.length})`}
            selected={inArchive}
            onClick={() => showArchive(!inArchive)}
          />
        )}
      </div>
      {accountsStock && figures.pending.length > 0 && <PendingCardsPanel cards={figures.pending} />}
      {rows.length > 0 ? (
        <WarehouseTable
          rows={rows}
          columns={visible}
          sortBy={view.sortBy}
          ascending={view.ascending}
          seesStock={seesStock}
          onSort={toggleWarehouseSort}
          onOpen={mayEdit ? ({ id }) => void pushScreen(productPage, { cardId: id }) : undefined}
          onGoodsIn={
            managesStock && !inArchive ? (card) => void showStockInDialog(card, repository) : undefined
          }
        />
      ) : (
        <div className={styles.nothing}>
          <EmptyState icon={IconSearchOff} message="Süzgece uyan ürün yok." />
        </div>
      )}
      <div className={styles.footer}>
        <span>
          {rows.length} kalem · sıralama: {sortCaption(view)} · başlığa tıklayınca sıralanır, ilk sütun
          kaydırırken sabit kalır
        </span>
        {seesCosts && (
          <span className={styles.total}>
            Görünenlerin depo değeri: <b>{formatLira(sumOf(rows, ({ card }) => stockCardValue(card)))}</b>
          </span>
        )}
      </div>
    </div>
  );
}

const categoriesOf = (cards: readonly StockCardRecord[]) =>
  [...new Set(cards.map((card) => card.kategori.trim()))].filter(Boolean).sort(compareTurkish);

function sortCaption({ sortBy, ascending }: WarehouseView): string {
  const column = warehouseColumnCatalogue.find(({ key }) => key === sortBy);
  return `${column ? toLowerCaseTr(column.title) : 'ürün adı'} (${ascending ? 'artan' : 'azalan'})`;
}
