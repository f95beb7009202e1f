/*
 * Shows material as a name, an optional small note and an amount in bold, singly or as a list,
 * where the position is part of the key so that two lines of the same material stay apart.
 */
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { MaterialLine } from '#/model/materialLine';
import styles from './MaterialLineRow.module.css';

interface MaterialLineRowProps {
  /**
   * Only these three fields are needed, so a caller can pass something less than a whole line.
   */
  line: Pick<MaterialLine, 'ad' | 'miktar' | 'birim'>;
  /** Below the name. */
  note?: string | null | undefined;
}

/** Material, and how much of it. */
export function MaterialLineRow({ line: { ad, miktar, birim }, note }: MaterialLineRowProps) {
  return (
    <div className={styles.row}>
      <span>
        {ad}
        {note && <small>{note}</small>}
      </span>
      <b>{formatQuantityWithUnit(birim, miktar).trim()}</b>
    </div>
  );
}

/** A row for each line of a request. */
export const MaterialLineRows = ({ lines }: { lines: readonly MaterialLine[] }) => (
  <div className={styles.rows}>
    {lines.map((line, index) => (
      <MaterialLineRow key={`${line.stokId ?? line.ad} ${index}`} line={line} />
    ))}
  </div>
);
