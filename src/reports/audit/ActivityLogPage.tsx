/*
 * Shows the activity log under day headings, with a search field and a choice of kind.
 * `ActivityLogPage` deals with loading: failure, first load and older entries on request.
 * `Entries` holds the search text and the kind and narrows what has been loaded, first to the
 * customer, then by these filters. A search therefore reaches just the loaded entries, and loading
 * older ones widens it.
 */
import Button from '@mui/material/Button';
import { useDeferredValue, useMemo, useState } from 'react';
import { SearchField } from '#/kit/controls/SearchField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import type { ActivityLogEntry } from '#/model/activityLogEntry';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { ActivityLogRow } from '#/reports/audit/ActivityLogRow';
import {
  activityKinds,
  isAboutCustomer,
  type LoggedCustomer,
  matchesFilters,
  nothingFoundText,
  rowsByDay,
} from '#/reports/audit/activityLog';
import { useActivityLog } from '#/reports/audit/useActivityLog';
import IconHistory from '~icons/ic/baseline-history';
import IconWifiOff from '~icons/ic/round-wifi-off';
import styles from './ActivityLogPage.module.css';

/** "İşlem geçmişi": who did what, newest first; with a customer, only what concerns him. */
export function ActivityLogPage({ customer }: { customer?: CustomerRecord }) {
  // Made anew on each render, so code below has to compare its id and name and not the object.
  const about = customer && { id: customer.id, name: customerDisplayName(customer) };
  // One customer's entries are few among those of the whole business.
  const log = useActivityLog(about ? 600 : 150);
  // An error replaces the list even if entries are at hand. An empty list counts as loaded and
  // goes on to `Entries`, which explains why nothing is shown.
  return (
    <>
      <TopBar title={about ? `İşlem geçmişi · ${about.name}` : 'İşlem geçmişi'} />
      {log.error ? (
        <EmptyState
          icon={IconWifiOff}
          title="İşlem geçmişi yüklenemedi"
          message="İnternet bağlantını kontrol edip yeniden dene."
          action={
            <Button variant="contained" onClick={log.retry}>
              Yeniden dene
            </Button>
          }
        />
      ) : log.entries ? (
        <PageWidthBox>
          <div className={styles.body}>
            <Entries entries={log.entries} about={about} hasOlder={log.hasOlder} />
            {log.isLoadingOlder ? (
              <LoadingView />
            ) : (
              log.hasOlder && (
                <Button className={styles.older} onClick={log.loadOlder}>
                  Daha eski işlemler
                </Button>
              )
            )}
          </div>
        </PageWidthBox>
      ) : (
        <LoadingView />
      )}
    </>
  );
}

interface EntriesProps {
  entries: readonly ActivityLogEntry[];
  about: LoggedCustomer | undefined;
  /**
   * Used only for the wording when nothing is found, since older entries may still hold a match.
   */
  hasOlder: boolean;
}

function Entries({ entries, about, hasOlder }: EntriesProps) {
  const [typed, setTyped] = useState('');
  const [kind, setKind] = useState('');
  // The field follows the typing at once, while React may filter the list a little later, so a
  // long log doesn't hold up the keys.
  const searched = useDeferredValue(typed);
  const today = useNow();
  // Kept apart from the filters below for two reasons: typing doesn't repeat it, and its count
  // tells a customer without entries from a search without matches.
  const ofCustomer = useMemo(
    () => (about ? entries.filter((entry) => isAboutCustomer(entry, about)) : entries),
    [entries, about?.id, about?.name],
  );
  // Grouping comes after filtering, so that a day's heading sits on the first entry that is left
  // and not on a hidden one. `today` is a dependency because `rowsByDay` works with it.
  const rows = useMemo(
    () =>
      rowsByDay(
        ofCustomer.filter((entry) => matchesFilters(entry, kind, searched)),
        today,
      ),
    [ofCustomer, kind, searched, today],
  );
  // The height told to `LongList` is larger for a row with a heading, as `ActivityLogRow` draws
  // the day above the entry within the same item.
  return (
    <>
      <SearchField
        label="İşlem ara"
        placeholder="Müşteri, kişi ya da teklif no"
        value={typed}
        onChanged={setTyped}
      />
      <SingleChoice
        label="Tür"
        options={Object.entries(activityKinds).map(([key, label]) => ({ key, label }))}
        value={kind}
        onChosen={setKind}
      />
      {rows.length === 0 ? (
        <EmptyState
          icon={IconHistory}
          message={nothingFoundText({
            loaded: entries.length,
            ofCustomer: ofCustomer.length,
            hasOlder,
            isOneCustomer: about !== undefined,
          })}
        />
      ) : (
        <LongList items={rows} rowHeight={({ heading }) => (heading ? 100 : 60)}>
          {({ entry, heading }) => <ActivityLogRow entry={entry} heading={heading} />}
        </LongList>
      )}
    </>
  );
}
