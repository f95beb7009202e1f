/*
 * Lets the user count delivered goods and closes the page with the resulting GoodsReceipt. The
 * fields hold raw text; the receipt is derived from it on every render and is null while any field
 * is unreadable, which takes the action away from the submit button. Submitting first asks about
 * suspiciously large counts, then runs the optional book callback, and only then closes. Lines,
 * counts and receipt entries are matched by position, so their order must stay the same while the
 * page is open.
 */
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { formatQuantityAndUnit } from '#/kit/text/numbers';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Note } from '#/kit/views/Note';
import {
  type GoodsReceipt,
  type GoodsReceiptLine,
  goodsReceiptOf,
  initialCounts,
  overDeliveryLines,
  parseReceiptQuantity,
  type TypedCount,
} from '#/materials/receipt/goodsReceipt';
import IconInventory from '~icons/ic/outline-inventory-2';
import styles from './GoodsReceiptPage.module.css';

export interface GoodsReceiptProps {
  title: string;
  hint: string;
  /**
   * Counts are set up from these once, when the page opens; a line added later would have no count
   * to show.
   */
  lines: readonly GoodsReceiptLine[];
  /** Where only the server can book it: what was counted stays here until this says that it has. */
  book?: (receipt: GoodsReceipt) => Promise<boolean>;
}

/** Goods have come and are counted. Only the numbers leave this page: who opened it books them. */
export function GoodsReceiptPage({ title, hint, lines, book }: GoodsReceiptProps) {
  const page = usePage<GoodsReceipt>();
  // Kept as the untouched reference: the unsaved changes check compares counts with this very
  // array. Any typing creates a new array, so the page counts as changed even if the old value is
  // typed back.
  const [expected] = useState(() => initialCounts(lines));
  const [counts, setCounts] = useState(expected);
  const [note, setNote] = useState('');
  const receipt = goodsReceiptOf(counts, note);
  // Changes one field of one row and leaves its sibling alone. It builds on the previous state, so
  // quick successive edits don't overwrite each other.
  const type = (row: number, typed: Partial<TypedCount>) =>
    setCounts((before) => before.map((count, index) => (index === row ? { ...count, ...typed } : count)));

  // Works on the receipt passed in at the press, so what was checked for over-delivery is also
  // what gets booked and returned.
  async function submitGoodsReceipt(counted: GoodsReceipt) {
    // With 10 expected, 20 sound pieces pass and 21 are asked about. Damaged pieces don't count
    // here.
    const tooMany = overDeliveryLines(lines, counted);
    const isRight =
      tooMany.length === 0 ||
      (await confirmAction({
        title: 'Miktar doğru mu?',
        text: `${tooMany.join('\n')}\n\nFazla gelen stoğa girer ve "fazla geldi" olarak yazılır.`,
        yes: 'Evet, doğru',
        destructive: false,
      }));
    // The order matters: a declined question never reaches book, and a false from book leaves the
    // page open with all counts intact. Without book, the caller gets the receipt straight away.
    if (isRight && (!book || (await book(counted)))) page.close(counted);
  }

  // The row key includes the position because two lines may carry the same name.
  return (
    <>
      <UnsavedChangesGuard isDirty={() => counts !== expected || note.trim() !== ''} />
      <TopBar title={title} />
      <PageWidthBox>
        <PageColumn gap={14}>
          <Note>{hint}</Note>
          <div className={styles.heading} aria-hidden>
            <span>Sağlam</span>
            <span>Hasarlı</span>
          </div>
          {lines.map((line, row) => (
            <div key={`${line.ad} ${row}`} className={styles.line}>
              <span className={styles.texts}>
                <b>{line.ad}</b>
                <small>Beklenen {formatQuantityAndUnit(line.miktar, line.birim)}</small>
              </span>
              <CountField
                name={`${line.ad} sağlam`}
                unit={line.birim}
                typed={counts[row]!.sound}
                onType={(sound) => type(row, { sound })}
              />
              <CountField
                name={`${line.ad} hasarlı`}
                unit={line.birim}
                typed={counts[row]!.damaged}
                onType={(damaged) => type(row, { damaged })}
              />
            </div>
          ))}
          <TextField
            label="Not (irsaliye no, hasar)"
            multiline
            maxRows={4}
            value={note}
            onChange={({ target }) => setNote(target.value)}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
          />
        </PageColumn>
      </PageWidthBox>
      <BottomActionBar
        primaryLabel="Teslim aldım"
        primaryIcon={IconInventory}
        onPrimary={receipt ? () => submitGoodsReceipt(receipt) : undefined}
        statusText={
          receipt
            ? 'Sağlam gelen stoğa girer; hasarlı girmez, nota yazılır.'
            : 'Miktarı sayıyla yaz (boş bırakılan 0 sayılır).'
        }
      />
    </>
  );
}

interface CountFieldProps {
  name: string;
  unit: string;
  typed: string;
  onType: (typed: string) => void;
}

function CountField({ name, unit, typed, onType }: CountFieldProps) {
  // Only null is an error. An empty field reads as 0 and stays unmarked, while "abc" is flagged
  // and also makes the whole receipt null.
  const isWrong = parseReceiptQuantity(typed) === null;
  return (
    <TextField
      size="small"
      className={styles.count}
      placeholder="0"
      value={typed}
      error={isWrong}
      helperText={isWrong && 'Sayı'}
      onChange={({ target }) => onType(target.value)}
      slotProps={{
        htmlInput: { inputMode: 'decimal', autoComplete: 'off', 'aria-label': name },
        input: unit.trim()
          ? { endAdornment: <InputAdornment position="end">{unit.trim()}</InputAdornment> }
          : undefined,
      }}
    />
  );
}
