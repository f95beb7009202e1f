/*
 * Collects products, quantities and, for those who see costs, prices, and sends them to the server
 * as a purchase request. The rows start from the shortages that the page was opened with; products
 * from stock can be added and rows taken out. Sending goes through a fixed order: readable
 * quantities, at least one item, the question about shortages covered meanwhile, and only then the
 * call. The page closes when an answer came; until then the typed input stays, and
 * `UnsavedChangesGuard` is told whether it differs from the start.
 */
import Button from '@mui/material/Button';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchOpenPurchases } from '#/data/purchaseQueries';
import { useLive } from '#/data/useLive';
import { ActionButton } from '#/kit/controls/ActionButton';
import { IconAction } from '#/kit/controls/IconAction';
import { MoneyField } from '#/kit/controls/MoneyField';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { typedQuantity, unreadableQuantity } from '#/kit/text/typedQuantity';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import { stockAvailabilityText } from '#/model/stockLevel';
import { callPurchaseFunction } from '#/purchasing/orders/callPurchaseFunction';
import {
  estimateText,
  hasSeveralWholesalers,
  initPurchaseRequestRow,
  lastPriceText,
  type PurchaseRequestFormRow,
  requestedItems,
  requestSentText,
} from '#/purchasing/orders/purchaseRequest';
import { coveredMeanwhile, type ShortageLine } from '#/purchasing/orders/shortageLines';
import { usePurchasingRights } from '#/purchasing/usePurchasingRights';
import { pickProduct } from '#/stock/pickProduct';
import IconInventory from '~icons/ic/outline-inventory-2';
import IconAdd from '~icons/ic/round-add';
import IconClose from '~icons/ic/round-close';
import styles from './PurchaseRequestFormPage.module.css';

/**
 * `lines` fill the first rows and are used once more on sending, to see whether those shortages
 * were covered meanwhile. A `reason` that isn't empty also brings up the note about suggested
 * quantities.
 */
export interface PurchaseRequestProps {
  lines: readonly ShortageLine[];
  /** Stands in the request; "" when somebody simply needs something. */
  reason: string;
}

/**
 * Two forms with the same text here count as equal. Only the card's id goes in, so other data of
 * the card is no change, while the order of the rows is. Typing 4 over 3 and then 3 again gives
 * the first text back, and the form counts as untouched.
 */
const purchaseRequestFormSignature = (rows: readonly PurchaseRequestFormRow[], note: string) =>
  JSON.stringify([rows.map(({ card, quantity, price }) => [card.id, quantity, price]), note]);

/** What is to be bought. The server opens a request for each wholesaler. */
export function PurchaseRequestFormPage({ lines, reason }: PurchaseRequestProps) {
  const page = usePage();
  const { activeStockCards } = useAppState();
  const cards = useLive(activeStockCards);
  // Needed only for the question before sending, so an unfinished read doesn't keep the form from
  // showing.
  const purchases = useQuery(watchOpenPurchases).value;
  const { isOwner } = useRights();
  const { seesCosts } = usePurchasingRights();
  // On this page the limit goes into the estimate text alone; it doesn't stop a request from being
  // sent.
  const { satinAlmaEsigi: limit } = useBusiness();
  // Read on the first render only: later changes of `lines` don't overwrite what was typed.
  const [rows, setRows] = useState(() =>
    lines.map(({ card, quantity }) => initPurchaseRequestRow(card, quantity)),
  );
  const [note, setNote] = useState('');
  const [problem, setProblem] = useState('');
  // Kept without a setter, so it stays the signature of the first render, against which the guard
  // compares.
  const [untouched] = useState(() => purchaseRequestFormSignature(rows, note));

  // Changes of the rows go through here, so that a problem told about the old rows doesn't stay
  // above the new ones. It has the type of `setRows` and so takes an updater function as well.
  const edit: typeof setRows = (rows) => {
    setProblem('');
    setRows(rows);
  };
  // Rows are found by the id of their card, also when one is removed. This relies on a card having
  // one row, which is why the picker leaves out the cards already there.
  const change = (card: PurchaseRequestFormRow['card'], typed: Partial<PurchaseRequestFormRow>) =>
    edit((before) => before.map((row) => (row.card.id === card.id ? { ...row, ...typed } : row)));
  const removePurchaseRequestRow = (card: PurchaseRequestFormRow['card']) =>
    edit((before) => before.filter((row) => row.card.id !== card.id));

  async function pickStockCardForPurchaseRequest() {
    const isThere = new Set(rows.map((row) => row.card.id));
    // Inactive cards, cards of the kind 'hizmet' and those with a row aren't offered. Before the
    // cards are loaded, the offer is empty.
    const offered = (cards ?? []).filter(
      (card) => card.aktif && card.kartTuru !== 'hizmet' && !isThere.has(card.id),
    );
    const chosen = await pickProduct(offered);
    // The updater adds to the rows as they are after the picker closed, not to those from when it
    // was opened. The new row starts with quantity 1.
    if (chosen) edit((before) => [...before, initPurchaseRequestRow(chosen, 1)]);
  }

  /** A colleague may have seen the same shortage. */
  async function isStillWanted(wanted: ReturnType<typeof requestedItems>): Promise<boolean> {
    // Looks at the shortages the page was opened with, not at products added by hand. While the
    // cards or the open purchases are still loading, nothing counts as covered and no question is
    // asked.
    const covered = cards && purchases ? coveredMeanwhile(lines, cards, purchases) : [];
    // A covered product matters only if it is still being requested: when two shortages were
    // covered and the row of one was removed, the question names only the other.
    const twice = covered.filter(({ id }) => wanted.some(({ stokId }) => stokId === id));
    if (twice.length === 0) return true;
    return confirmAction({
      title: 'Bu arada istenmiş olabilir',
      text: `${twice.map(({ ad }) => ad).join(', ')}: talebi açılmış ya da mal gelmiş. Yine de istensin mi?`,
      yes: 'Yine de gönder',
      destructive: false,
    });
  }

  // Each check that fails leaves before the next one, so a single problem is told at a time and
  // nothing has been sent by then.
  async function createPurchaseRequests() {
    // Comes before the items are built, so a quantity that can't be read is told by its product's
    // name and doesn't go into `requestedItems`.
    const unreadable = unreadableQuantity(
      rows.map(({ card, quantity }) => ({ name: card.ad, typed: quantity })),
    );
    if (unreadable) return setProblem(unreadable);
    const kalemler = requestedItems(rows, seesCosts);
    if (kalemler.length === 0) return setProblem('En az bir ürün ve miktar yaz.');
    setProblem('');
    // The question may stand open for a while. If the page was left in the meantime, nothing is
    // sent, even after a yes.
    if (!(await isStillWanted(kalemler)) || !page.isOpen()) return;
    const answer = await callPurchaseFunction('olustur', {
      kalemler,
      not: note,
      neden: reason,
      toptanciyaAyir: true,
    });
    // Without an answer the page stays open with its rows and note, so that sending can be tried
    // again.
    if (!answer) return;
    page.close();
    showSnackMessage(requestSentText(answer));
  }

  // An unreadable quantity is marked in its field while typing; the sentence about it appears only
  // on sending. The price field is left out for those who don't see costs.
  return (
    <>
      <TopBar title="Satın alma talebi" />
      <UnsavedChangesGuard isDirty={() => purchaseRequestFormSignature(rows, note) !== untouched} />
      <PageWidthBox>
        <div className={styles.body}>
          {reason && (
            <Note>
              Uyarı sınırına inen ürünler; miktar hedefe tamamlanacak kadar önerildi. Değiştirebilirsin.
            </Note>
          )}
          {rows.map(({ card, quantity, price }) => (
            <fieldset key={card.id} className={styles.row} aria-label={card.ad}>
              <span className={styles.texts}>
                <b>{card.ad}</b>
                <small>{stockAvailabilityText(card)}</small>
              </span>
              <TextField
                className={styles.quantity}
                size="small"
                label="Miktar"
                autoComplete="off"
                value={quantity}
                error={typedQuantity(quantity) === undefined}
                onChange={({ target }) => change(card, { quantity: target.value })}
                slotProps={{
                  htmlInput: { inputMode: 'decimal' },
                  input: { endAdornment: <InputAdornment position="end">{card.birim}</InputAdornment> },
                }}
              />
              {seesCosts && (
                <MoneyField
                  className={styles.price}
                  size="small"
                  label="Fiyat"
                  placeholder={lastPriceText(card)}
                  slotProps={{ inputLabel: { shrink: true } }}
                  value={price}
                  onChange={(typed) => change(card, { price: typed })}
                />
              )}
              <span className={styles.remove}>
                <IconAction label="Kaldır" icon={IconClose} onClick={() => removePurchaseRequestRow(card)} />
              </span>
            </fieldset>
          ))}
          {rows.length === 0 && (
            <IconNoticeRow icon={IconInventory} message="Henüz ürün yok. Stoktan ürün ekle." />
          )}
          <Button
            className={styles.add}
            variant="outlined"
            startIcon={<IconAdd />}
            onClick={pickStockCardForPurchaseRequest}
          >
            Stoktan ürün ekle
          </Button>
          <TextField
            label="Not (isteğe bağlı)"
            autoComplete="off"
            value={note}
            onChange={({ target }) => setNote(target.value)}
            slotProps={{ htmlInput: { maxLength: 300, autoCapitalize: 'sentences' } }}
          />
          <p className={styles.estimate}>
            {estimateText(rows, { seesCosts, isOwner, limit })}
            {hasSeveralWholesalers(rows) && (
              <span>Ürünlerin toptancısı farklı: her toptancıya ayrı talep açılır.</span>
            )}
          </p>
          <Problem>{problem}</Problem>
          <ActionButton variant="contained" onClick={createPurchaseRequests}>
            Talebi gönder
          </ActionButton>
        </div>
      </PageWidthBox>
    </>
  );
}
