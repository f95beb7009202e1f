import { IconAction } from '#/kit/controls/IconAction';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { MaterialLine } from '#/model/materialLine';
import type { StockCardRecord } from '#/model/stockCard';
import { isServiceCard } from '#/model/stockLevel';
import IconStock from '~icons/ic/outline-inventory-2';
import IconNote from '~icons/ic/outline-sticky-note-2';
import IconRemove from '~icons/ic/round-close';
import IconMatch from '~icons/ic/round-link';
import styles from './MaterialListSection.module.css';

interface MaterialLineRowProps {
  line: MaterialLine;
  card: StockCardRecord | undefined;
  /** False once the depot has the list ready. */
  editing: false | { edit: () => void; match: () => unknown; remove: () => void };
}

export function MaterialLineRow({ line, card, editing }: MaterialLineRowProps) {
  const Picture = line.stokId ? IconStock : IconNote;
  const isShort = card !== undefined && !isServiceCard(card) && card.miktar < line.miktar;
  const content = (
    <>
      <Picture className={styles.icon} aria-hidden />
      <span className={styles.texts}>
        <span className={styles.name}>{line.ad}</span>
        <span className={isShort ? styles.short : styles.stock}>{stockText(line, card)}</span>
      </span>
      <b className={styles.quantity}>{formatQuantityWithUnit(line.birim, line.miktar)}</b>
    </>
  );
  if (!editing) return <li className={styles.row}>{content}</li>;
  return (
    <li className={styles.row}>
      <button type="button" className={styles.content} onClick={editing.edit}>
        {content}
      </button>
      {!line.stokId && (
        <IconAction label="Stoktaki ürünle eşleştir" icon={IconMatch} onClick={editing.match} />
      )}
      <IconAction label="Çıkar" icon={IconRemove} onClick={editing.remove} />
    </li>
  );
}

function stockText({ stokId, miktar }: MaterialLine, card: StockCardRecord | undefined): string {
  if (!stokId) return 'Stok dışı (elle yazıldı)';
  if (!card) return 'Stoktan';
  if (isServiceCard(card)) return 'Hizmet';
  const left = `Stokta ${formatQuantityWithUnit(card.birim, card.miktar)}`;
  return card.miktar < miktar ? `${left} · yetmiyor` : left;
}
