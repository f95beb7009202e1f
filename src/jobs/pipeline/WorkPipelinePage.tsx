import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import { useRef, useState } from 'react';
import { useAppState, useCurrentUser, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { useReceivables } from '#/account/useReceivables';
import { watchWholeQuotes } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { OlderQuotes } from '#/jobs/pipeline/OlderQuotes';
import { openPipelineTarget } from '#/jobs/pipeline/openPipelineTarget';
import { PipelineColumn } from '#/jobs/pipeline/PipelineColumn';
import { useOpenWork } from '#/jobs/pipeline/useOpenWork';
import { TopBar } from '#/kit/frames/TopBar';
import { startOfMonth } from '#/kit/text/calendar';
import { useNow } from '#/kit/useNow';
import { useWidth } from '#/kit/useWidth';
import { Note } from '#/kit/views/Note';
import { isEmployeeUser } from '#/model/user';
import {
  buildWorkPipelineItems,
  isWaitingTooLong,
  type WorkPipelineItem,
  type WorkStageKey,
} from '#/model/workPipeline';
import styles from './WorkPipelinePage.module.css';

const filters = [
  { key: 'tumu', label: 'Tümü', shows: () => true },
  { key: 'ay', label: 'Bu ay', shows: ({ date }: WorkPipelineItem, now: Date) => date >= startOfMonth(now) },
  { key: 'bekleyen', label: 'Yalnız bekleyen', shows: isWaitingTooLong },
];

const gap = 12;
/** Side by side if there is room for all, else wide enough to read, and scrolled. */
function columnWidth(room: number, count: number): number {
  const share = (room - gap * (count - 1)) / count;
  return share >= 190 ? share : 250;
}

/** "İş hattı": the open work of the business, a column for each stage. */
export function WorkPipelinePage() {
  const session = useAppState();
  const person = useCurrentUser();
  const { seesPrices, approvesQuotes, approvesJobs } = useRights();
  const now = useNow();
  const [quoteLimit, setQuoteLimit] = useState(300);
  const [filter, setFilter] = useState(filters[0]!);
  const board = useRef<HTMLDivElement>(null);
  const room = useWidth(board);

  const latest = useQuery(watchWholeQuotes, quoteLimit);
  // While older ones load, the board keeps what it has.
  const known = useRef(latest.value?.records);
  known.current = latest.value?.records ?? known.current;
  const quotes = known.current ?? [];
  const isLoadingOlder = latest.value === undefined && !latest.error;
  const isLoadingQuotes = !known.current && isLoadingOlder;

  const receivables = useReceivables({ forSums: true });
  const hasVisits = useLive(session.openAppointments) !== undefined;

  // Others can't read what waits for approval; an empty stage would say that there is nothing.
  const isKnown: Partial<Record<WorkStageKey, boolean>> = { onay: approvesQuotes, kontrol: approvesJobs };
  const work = useOpenWork(quotes, receivables ?? { jobs: [], sales: [] });
  const stages = buildWorkPipelineItems(work, now).filter(({ key }) => isKnown[key] !== false);
  const isLoading = ({ key }: { key: WorkStageKey }) => {
    if (key === 'teklif') return isLoadingQuotes;
    return key === 'tahsilat' ? !receivables : !hasVisits;
  };
  const isCounted = !stages.some(isLoading);
  // What technicians are owed isn't work.
  const cards = stages.flatMap((stage) => (stage.key === 'hakedis' ? [] : stage.items));
  const waiting = cards.filter((card) => isWaitingTooLong(card, now)).length;
  const width = columnWidth(room, stages.length);

  return (
    <>
      <TopBar title="İş hattı" pageWidth="100%" />
      <div className={styles.page}>
        <div className={styles.top}>
          <Note>
            {isCounted ? `${cards.length} açık iş` : 'Yükleniyor…'}
            {isCounted && waiting > 0 && ` · ${waiting} iş 3 günden uzun bekliyor`}
          </Note>
          <ToggleButtonGroup
            exclusive
            aria-label="Süzgeç"
            value={filter.key}
            onChange={(_, key) => key && setFilter(filters.find((one) => one.key === key)!)}
          >
            {filters.map(({ key, label }) => (
              <ToggleButton key={key} value={key} className={styles.filter}>
                {label}
              </ToggleButton>
            ))}
          </ToggleButtonGroup>
        </div>
        <div ref={board} className={styles.board} style={{ gap }}>
          {stages.map((stage) => (
            <PipelineColumn
              key={stage.key}
              stage={stage}
              cards={stage.items.filter((card) => filter.shows(card, now))}
              isLoading={isLoading(stage)}
              now={now}
              // What visits are worth stands on their quotes.
              showsAmounts={!isLoadingQuotes && (!isEmployeeUser(person) || seesPrices)}
              width={width}
              onTap={(target) => openPipelineTarget(session, target)}
              footer={
                stage.key === 'teklif' &&
                !isLoadingQuotes &&
                (quotes.length >= quoteLimit || isLoadingOlder) && (
                  <OlderQuotes
                    quotes={quotes}
                    limit={quoteLimit}
                    isLoading={isLoadingOlder}
                    onMore={() => setQuoteLimit(quoteLimit + 300)}
                  />
                )
              }
            />
          ))}
        </div>
        <Note>
          Kart sürüklenmez: aşama, işin kendi adımıyla (teklif onayı, randevu, son kontrol, tahsilat) ilerler.
          Karta dokununca işin ekranı açılır. Turuncu bayrak: aynı aşamada 3 günden uzun bekliyor.
        </Note>
      </div>
    </>
  );
}
