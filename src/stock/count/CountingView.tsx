/*
 * The page on which a count is carried out, by typing numbers into rows or by scanning barcodes.
 * Both ways end in the entries object from useCountEntries, which holds the typed texts and the
 * counted lines, and a redraw brings its changes onto the screen. Typed text is first kept as text
 * and saved as a count when the field is left, or before the count is finished or cancelled.
 * Search narrows the rows shown but not the totals or the scanning.
 */
import { useMemo, useState } from 'react';
import { useAppState } from '#/account/appState';
import { IconAction } from '#/kit/controls/IconAction';
import { SearchField } from '#/kit/controls/SearchField';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageForm } from '#/kit/frames/PageForm';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { usePage } from '#/kit/pages/usePage';
import { scanCodesContinuously } from '#/kit/scanner/scanCode';
import { formatDecimalTr } from '#/kit/text/numbers';
import { toLowerCaseTr } from '#/kit/text/turkish';
import { LongList } from '#/kit/views/LongList';
import { Note } from '#/kit/views/Note';
import { WarningCard } from '#/kit/views/WarningCard';
import { countLocationLabel, countScopeLabel, linesInCountOrder, type StockCount } from '#/model/stockCount';
import { CountActionBar } from '#/stock/count/CountActionBar';
import { CountLineRow } from '#/stock/count/CountLineRow';
import { findCountLineByBarcode } from '#/stock/count/findCountLineByBarcode';
import { submitCountAction } from '#/stock/count/submitCountAction';
import { useCountEntries } from '#/stock/count/useCountEntries';
import IconScan from '~icons/ic/round-qr-code-scanner';
import styles from './CountingView.module.css';

/** The counter writes what he finds, and never sees what should be there. */
export function CountingView({ count }: { count: StockCount }) {
  const { activeStockCards } = useAppState();
  const page = usePage();
  // The entries are changed in place by their methods, which React doesn't notice. Typing, leaving
  // a field and scanning therefore each call redraw afterwards.
  const { entries, redraw } = useCountEntries(count);
  const [search, setSearch] = useState('');
  // Line keys that were sent back to be counted again. They mark rows, but the other lines stay in
  // the list too.
  const again = new Set(count.yenidenSay);
  // Taken from the whole count and not from the rows shown, so a search doesn't change the
  // progress.
  const total = Object.keys(count.satirlar).length;

  // Thousands of lines aren't sorted again with each digit that is typed.
  const ordered = useMemo(() => linesInCountOrder(count).map((line) => ({ ...line, id: line.key })), [count]);
  // Both sides are lower-cased by Turkish rules, so "VİDA" finds "vida". A blank search gives the
  // ordered list itself, without a copy.
  const lines = useMemo(() => {
    const sought = toLowerCaseTr(search.trim());
    return sought ? ordered.filter((line) => toLowerCaseTr(line.ad).includes(sought)) : ordered;
  }, [ordered, search]);

  // Called for each code the scanner reads; the returned text is the answer to that scan. Each
  // scan adds one to the line.
  function countScannedCode(code: string): string {
    // The scanner may still deliver a code after the page has closed. It must not be counted then,
    // and the answer is empty.
    if (!page.isOpen()) return '';
    // Searches all lines of the count, so an item hidden by the search is found as well.
    const found = findCountLineByBarcode(entries.lines, activeStockCards.value ?? [], code);
    if ('message' in found) return found.message;
    const counted = entries.countOneMore(found.key);
    redraw();
    // The key was just found in these same lines, so the line is there.
    const { ad, birim } = entries.lines[found.key]!;
    return `${ad}: ${formatDecimalTr(counted)} ${birim}`;
  }

  async function finishCounting() {
    // Must come first: a number may be typed but not saved yet, and both the problem and the
    // number of counted lines below are read after it.
    entries.saveTypedCounts();
    const { problem } = entries;
    // A problem with the entries ends it here, before any question is asked, and the count stays
    // open.
    if (problem) return showSnackMessage(problem);
    // With 37 of 40 lines counted the question speaks of 3. With none left there is no question
    // and the count is sent at once.
    const left = total - entries.countedLines;
    const agreed =
      left === 0 ||
      (await confirmAction({
        title: `${left} kalem sayılmadı`,
        text: 'Sayılmayan kalemler bu sayımın dışında kalır; miktarları değişmez. Bulamadığın kalem için 0 yaz.',
        yes: 'Yine de bitir',
        destructive: false,
      }));
    // The question may have stayed open longer than the page.
    if (agreed && page.isOpen()) await submitCountAction(count.id, 'gonder', page);
  }

  async function confirmCancelCounting() {
    // Saved before the question and whatever its answer, because the text promises that what was
    // counted isn't deleted.
    entries.saveTypedCounts();
    const agreed = await confirmAction({
      title: 'Sayım iptal edilsin mi?',
      text: 'Sayılanlar silinmez ama stoğa işlenmez.',
      yes: 'İptal et',
    });
    if (agreed && page.isOpen()) {
      await submitCountAction(count.id, 'iptal', page, { done: 'Sayım iptal edildi.' });
    }
  }

  return (
    <>
      <TopBar
        title={`Sayım · ${countLocationLabel(count)}`}
        actions={
          <IconAction
            label="Barkod okut"
            icon={IconScan}
            onClick={() => scanCodesContinuously(countScannedCode)}
          />
        }
      />
      <PageWidthBox>
        <PageForm gap={10}>
          {count.durum === 'yeniden' && (
            <WarningCard>
              <p className={styles.warning}>
                {again.size} kalem yeniden sayılacak; sistemdeki miktar yine görünmez.
              </p>
            </WarningCard>
          )}
          <Note>{countScopeLabel(count)} · sistemdeki miktar görünmez. Bulamadığın kalem için 0 yaz.</Note>
          <SearchField label="Kalem ara" placeholder="Kalem ara" value={search} onChanged={setSearch} />
          <LongList items={lines} rowHeight={76} gap={8}>
            {(line) => (
              <CountLineRow
                line={line}
                isAgain={again.has(line.key)}
                isLast={line.key === lines.at(-1)?.key}
                isCounted={entries.isCounted(line.key)}
                isUnreadable={entries.isUnreadable(line.key)}
                text={entries.textOf(line.key)}
                onTyped={(text) => {
                  // Keeps the raw text, so a half-typed number such as "2," stays in the field as
                  // it was typed.
                  entries.type(line.key, text);
                  redraw();
                }}
                onLeft={() => {
                  // Leaving the field is when this one line is saved; the others aren't touched.
                  entries.saveTypedCount(line.key);
                  redraw();
                }}
              />
            )}
          </LongList>
        </PageForm>
      </PageWidthBox>
      <CountActionBar
        text={`${entries.countedLines}/${total} kalem sayıldı`}
        primary={{ label: 'Sayımı bitir', onPressed: entries.hasAny ? finishCounting : undefined }}
        secondary={{ label: 'İptal', onPressed: confirmCancelCounting }}
      />
    </>
  );
}
