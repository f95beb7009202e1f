import Button from '@mui/material/Button';
import Checkbox from '@mui/material/Checkbox';
import { useAppState, useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { trackPendingWrite } from '#/data/pendingWrites';
import { watchQuote } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { formatDayMonthTime } from '#/kit/text/dates';
import { LoadingView } from '#/kit/views/LoadingView';
import { removed } from '#/model/writes';
import { quoteStageList } from '#/quotes/jobStages';
import styles from './openJobStages.module.css';

/** "İş aşamaları": how far the sold work is. */
export const openJobStages = (quoteId: string) => openDialog(JobStagesSheet, { quoteId });

function JobStagesSheet({ quoteId, close }: { quoteId: string; close: () => void }) {
  const { repository, professions } = useAppState();
  const trades = { chosen: useBusiness().meslekler, professions: useLive(professions) };
  const { value: quote } = useQuery(watchQuote, quoteId);
  const { isOffice, approvesQuotes } = repository.rights;
  const mayTick = isOffice || approvesQuotes;

  function tick(stage: string, isDone: boolean) {
    const update = { [`asamalar.${stage}`]: isDone ? new Date() : removed };
    trackPendingWrite([{ path: repository.path('teklifler', quoteId), update }], 'İş aşaması');
  }

  return (
    <SheetFrame
      title={`İş aşamaları · ${quote?.musteriAd ?? ''}`}
      actions={<Button onClick={() => close()}>Kapat</Button>}
    >
      {!quote && <LoadingView />}
      {quote &&
        quoteStageList(trades).map(({ key, label }) => {
          const done = quote.asamalar[key];
          return (
            <label key={key} className={styles.stage} htmlFor={`asama-${key}`}>
              <Checkbox
                id={`asama-${key}`}
                checked={done !== undefined}
                disabled={!mayTick}
                onChange={(_, checked) => tick(key, checked)}
              />
              <span>
                {label}
                {done && <small>{formatDayMonthTime(done)}</small>}
              </span>
            </label>
          );
        })}
    </SheetFrame>
  );
}
