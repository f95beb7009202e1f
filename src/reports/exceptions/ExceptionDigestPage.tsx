/*
 * Shows the exceptions of the last 7 or 30 days, with a headline that counts them and one card for
 * each section. A single state object holds the chosen days; replacing it gives a new start date,
 * which starts a new query, and the result flows into the headline and the cards. Choosing a
 * period and reloading both go through that state. A failed query replaces the whole content with
 * a message and a button to try again.
 */
import Button from '@mui/material/Button';
import { useMemo, useState } from 'react';
import { from } from 'rxjs';
import { useAppState } from '#/account/appState';
import { useWatch } from '#/data/useWatch';
import { IconAction } from '#/kit/controls/IconAction';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { addDays, startOfDay } from '#/kit/text/calendar';
import { formatDayMonth } from '#/kit/text/dates';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { ExceptionSectionCard } from '#/reports/exceptions/ExceptionSectionCard';
import { exceptionDigest } from '#/reports/exceptions/exceptionDigest';
import IconRefresh from '~icons/ic/round-refresh';
import IconWifiOff from '~icons/ic/round-wifi-off';
import styles from './ExceptionDigestPage.module.css';

/**
 * The key is the number of days itself, so the chosen option can be stored without translation.
 */
const periods = [7, 30].map((key) => ({ key, label: `${key} gün` }));

/** "Haftanın istisnaları": what others did that its owner may want to look at. */
export function ExceptionDigestPage() {
  const { repository } = useAppState();
  // A new object asks anew, also for the same days; and so does a new day.
  const [asked, setAsked] = useState({ days: 7 });
  const { days } = asked;
  // Kept as a number because dependencies are compared by identity: a Date made anew on each
  // render would always look changed, while the number changes only with the day.
  const today = startOfDay(useNow()).getTime();
  // Without the memo each render would make another Date, and with it another query. The two
  // dependencies aren't read inside; they only say when to reckon again.
  const since = useMemo(() => addDays(new Date(), -days), [asked, today]);
  const digest = useWatch(() => from(exceptionDigest(repository, since)), [repository, since]);
  // The same days in a new object are enough to ask again, because the memo above compares the
  // object and not its content.
  const reloadAnomalyDigest = () => setAsked({ days });

  // Stays undefined until there is a result, which the headline keeps apart from 0: "nothing
  // unusual" may only be said once the sections are there.
  const count = digest.value?.reduce((total, { items }) => total + items.length, 0);
  return (
    <>
      <TopBar
        title="Haftanın istisnaları"
        actions={<IconAction label="Yenile" icon={IconRefresh} onClick={reloadAnomalyDigest} />}
      />
      {digest.error ? (
        <EmptyState
          icon={IconWifiOff}
          title={`Son ${days} gün okunamadı`}
          message="İstisnalar şu an getirilemedi. İnternet bağlantını kontrol edip yeniden dene."
          action={
            <Button variant="contained" onClick={reloadAnomalyDigest}>
              Yeniden dene
            </Button>
          }
        />
      ) : (
        <PageWidthBox>
          <PageColumn>
            <h2 className={styles.headline} aria-live="polite">
              {count === undefined && `Son ${days} gün`}
              {count === 0 && `Son ${days} günde olağan dışı bir şey yok`}
              {count !== undefined && count > 0 && `Son ${days} günde ${count} kayıt`}
            </h2>
            <Note>
              {formatDayMonth(since)} – bugün. Senin dışında yapılan indirim, iptal, sayım farkı ve fiyat
              değişikliği; büyük ödeme ve yeni toptancı.
            </Note>
            <SingleChoice
              label="Dönem"
              options={periods}
              value={days}
              onChosen={(chosen) => setAsked({ days: chosen })}
            />
            {digest.value?.map((section) => <ExceptionSectionCard key={section.key} section={section} />) ?? (
              <LoadingView />
            )}
          </PageColumn>
        </PageWidthBox>
      )}
    </>
  );
}
