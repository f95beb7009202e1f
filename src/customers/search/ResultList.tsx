/*
 * Lists the results under a heading per kind, each row with a call button if it has a phone
 * number. The mark is owned by the caller: rows only report pointer moves and taps, and show
 * whichever result is passed as current. The ids exported here let the search field point at the
 * list and at its marked row.
 */
import type { SearchResult } from '#/customers/search/globalSearchResults';
import { kindIcons } from '#/customers/search/kindIcons';
import { IconAction } from '#/kit/controls/IconAction';
import { callPhone } from '#/kit/outside/outside';
import { IconBadge } from '#/kit/views/IconBadge';
import { ListRow } from '#/kit/views/ListRow';
import IconCall from '~icons/ic/outline-call';
import styles from './ResultList.module.css';

const headings = { musteri: 'MÜŞTERİLER', cihaz: 'CİHAZLAR', is: 'İŞLER', teklif: 'TEKLİFLER' };

export const resultListId = 'bulunanlar';
/**
 * Ids of different kinds may coincide, so the kind goes in front: a job "a1" becomes "is-a1". It
 * serves as React key, as DOM id and as the remembered mark.
 */
export const resultId = ({ kind, record }: SearchResult) => `${kind}-${record.id}`;

interface ResultListProps {
  results: readonly SearchResult[];
  /**
   * False for an empty query; the heading then speaks of recent customers.
   */
  isSearching: boolean;
  /** The one that Enter opens, where there are keys. */
  current: SearchResult | undefined;
  onMark: (result: SearchResult) => void;
  onOpen: (result: SearchResult) => void;
}

/** What was found, by kind. */
export function ResultList({ results, isSearching, current, onMark, onOpen }: ResultListProps) {
  // A heading appears wherever the kind differs from the row before, so results must arrive
  // grouped by kind: customer, customer, job gives two headings, but customer, job, customer would
  // give three. The mark is compared by object, so current has to be an entry of this same list.
  // Without current, pointer moves are not listened to.
  const rows = results.map((result, index) => (
    <div key={resultId(result)}>
      {result.kind !== results[index - 1]?.kind && (
        <h2 className={styles.heading}>{isSearching ? headings[result.kind] : 'SON MÜŞTERİLER'}</h2>
      )}
      <div
        className={styles.result}
        data-marked={result === current || undefined}
        onPointerMove={current && result !== current ? () => onMark(result) : undefined}
      >
        <ListRow
          id={resultId(result)}
          isShort
          leading={<IconBadge icon={kindIcons[result.kind]} />}
          title={result.title}
          detail={result.subtitle}
          onTap={() => onOpen(result)}
        />
        {result.phone?.trim() && (
          <IconAction
            label={`${result.title}: ara`}
            icon={IconCall}
            onClick={() => callPhone(result.phone ?? '')}
          />
        )}
      </div>
    </div>
  ));
  return (
    // biome-ignore lint/a11y/useSemanticElements: no fields, but what the search field points into.
    <div id={resultListId} role="group" aria-label="Bulunanlar">
      {rows}
    </div>
  );
}
