/*
 * Searches customers, devices, jobs and quotes from one field and, on a wide layout, previews the
 * marked result beside the list. The typed query goes to useQuotesByNumber, whose quotes replace
 * those of useSearched before globalSearchResults builds the list. One result is marked at a time;
 * arrow keys and the pointer move the mark, and Enter opens it. The mark is remembered by query
 * and id, not by position, so it survives a list that is rebuilt, while a new query puts it back
 * on the first result.
 */
import Button from '@mui/material/Button';
import { type KeyboardEvent, useMemo, useState } from 'react';
import { useAppState, useRights } from '#/account/appState';
import { customerEditorPage } from '#/customers/pages';
import {
  globalSearchResults,
  type Searched,
  type SearchResult,
} from '#/customers/search/globalSearchResults';
import { KeyHintChip } from '#/customers/search/KeyHintChip';
import { RecordPreviewCard } from '#/customers/search/RecordPreviewCard';
import { ResultList, resultId, resultListId } from '#/customers/search/ResultList';
import { useOpenResult } from '#/customers/search/useOpenResult';
import { useSearched } from '#/customers/search/useSearched';
import { useLive } from '#/data/useLive';
import { SearchField } from '#/kit/controls/SearchField';
import { BackButton } from '#/kit/frames/BackButton';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import type { QuoteRecord } from '#/model/quote';
import { notOnThisPhone, useQuotesByNumber } from '#/quotes/search/useQuotesByNumber';
import IconPersonSearch from '~icons/ic/outline-person-search';
import styles from './GlobalSearchScreen.module.css';

/**
 * One shared array, so that the hook gets the same reference at each render until the quotes are
 * there.
 */
const none: QuoteRecord[] = [];

/** One field for customers, devices, jobs and quotes. */
export function GlobalSearchScreen() {
  const isWide = useIsWideLayout();
  const searched = useSearched();
  const [query, setQuery] = useState('');
  // Holds the query along with the id: a mark set under another query no longer counts, even if
  // its record is found again.
  const [marked, setMarked] = useState({ query, id: '' });
  const numbered = useQuotesByNumber(query, searched?.quotes ?? none);
  // Stays undefined until the lists are there, which the screen below tells apart from an empty
  // result: the first shows loading, the second that nothing was found.
  const results = useMemo(
    () => searched && globalSearchResults(query, { ...searched, quotes: numbered.quotes }, new Date()),
    [query, searched, numbered.quotes],
  );
  const open = useOpenResult();
  // Whatever is shown beside the list stays while colleagues' work moves the list.
  const stays = marked.query === query && results?.find((one) => resultId(one) === marked.id);
  // Falls back to the first result after a new query, or when the marked record has left the list.
  const current = stays || results?.[0];
  // Sets state while rendering, which React answers by rendering again at once. It ends there,
  // because the next pass finds the mark in stays. Without it the first result would be current
  // but not remembered, and a record that moved in above it would take its place.
  if (current && !stays) mark(current);

  function mark(result: SearchResult) {
    setMarked({ query, id: resultId(result) });
  }

  // A place before the first or after the last result has no entry, so the mark stops at both ends
  // instead of wrapping round.
  function step(place: number) {
    const next = results?.[place];
    if (!next) return;
    mark(next);
    document.getElementById(resultId(next))?.scrollIntoView({ block: 'nearest' });
  }

  // Arrows work on the wide layout only, where the mark is visible; Enter opens the current result
  // on both.
  function onKeyDown(event: KeyboardEvent) {
    if (!results || !current) return;
    // Never -1, since current is itself taken from results.
    const at = results.indexOf(current);
    if (event.key === 'Enter') open(current);
    else if (isWide && event.key === 'ArrowDown') step(at + 1);
    else if (isWide && event.key === 'ArrowUp') step(at - 1);
    else return;
    // Reached only for the keys handled above, so that the arrows don't also move the caret in the
    // field; other keys go on to it.
    event.preventDefault();
  }

  return (
    <div className={styles.page}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the keys are typed in the field inside. */}
      <div className={styles.head} onKeyDown={onKeyDown}>
        {!isWide && <BackButton />}
        <SearchField
          label="Ara"
          placeholder={
            isWide ? 'Müşteri, telefon, iş, teklif ya da cihaz' : 'Müşteri, telefon, iş, teklif ara'
          }
          autoFocus
          value={query}
          onChanged={setQuery}
          marks={isWide && current ? { list: resultListId, entry: resultId(current) } : undefined}
        />
        {isWide && <KeyHintChip keys="Esc" />}
      </div>
      <div className={styles.body}>
        <div className={styles.results}>
          {!results && <LoadingView />}
          {results?.length === 0 && <NothingFound query={query.trim()} {...numbered} />}
          {results && results.length > 0 && (
            <ResultList
              results={results}
              isSearching={query.trim() !== ''}
              current={isWide ? current : undefined}
              onMark={mark}
              onOpen={open}
            />
          )}
        </div>
        {isWide && current && searched && <Preview result={current} searched={searched} onOpen={open} />}
      </div>
      {isWide && (
        <footer className={styles.keys}>
          <KeyHintChip keys="↑ ↓" /> seç
          <KeyHintChip keys="Enter" /> aç
          <span className={styles.tip}>Telefonun son 4 hanesiyle de bulunur</span>
        </footer>
      )}
    </div>
  );
}

interface PreviewProps {
  result: SearchResult;
  searched: Searched;
  onOpen: (result: SearchResult) => void;
}

const Preview = (preview: PreviewProps) => (
  <div className={styles.preview}>
    <RecordPreviewCard {...preview} />
  </div>
);

/**
 * The last two come from useQuotesByNumber, spread in by the screen.
 */
interface NothingFoundProps {
  query: string;
  /** For an old offer. */
  isAsking: boolean;
  hasFailed: boolean;
}

/**
 * Says why the list is empty, and lets those who may sell add the customer they looked for.
 */
function NothingFound({ query, isAsking, hasFailed }: NothingFoundProps) {
  const { canSell } = useRights();
  const session = useAppState();
  // Right after the start the phone still reads what is long.
  const lists = [useLive(session.openAppointments), useLive(session.devices), useLive(session.acceptedSales)];
  const page = usePage();
  // Closes the search before the editor opens, and hands over the query so that it need not be
  // typed again.
  function addCustomer() {
    page.close();
    void pushScreen(customerEditorPage, { initialText: query });
  }
  // The order matters: a failed lookup is told before "still reading", and "no record" is said
  // only when neither the quote lookup nor one of the three lists is pending.
  function message() {
    if (!query) return 'Henüz müşteri yok.';
    if (hasFailed) return notOnThisPhone(query);
    return isAsking || lists.includes(undefined)
      ? `“${query}” henüz bulunmadı; kayıtların bir kısmı okunuyor.`
      : `“${query}” için kayıt yok. Telefonun son 4 hanesiyle ya da cihaz markasıyla dene.`;
  }
  return (
    <EmptyState
      icon={IconPersonSearch}
      message={message()}
      action={
        canSell && (
          <Button variant="contained" onClick={addCustomer}>
            Yeni müşteri ekle
          </Button>
        )
      }
    />
  );
}
