import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchQuote } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { MeetingNote } from '#/jobs/meeting/MeetingNote';
import type { useMeetingActions } from '#/jobs/meeting/useMeetingActions';
import { Card } from '#/kit/frames/Card';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDayMonthWeekday, formatTimeHm } from '#/kit/text/dates';
import { useNow } from '#/kit/useNow';
import { StepRow } from '#/kit/views/StepRow';
import type { AppointmentRecord } from '#/model/appointment';
import type { CustomerRecord } from '#/model/customer';
import { isSignedByCustomer } from '#/model/quote';
import { mayBeReplaced } from '#/quotes/changeRules';
import { QuoteListTile } from '#/quotes/list/QuoteListTile';
import { quoteEditorPage } from '#/quotes/pages';
import IconRevise from '~icons/ic/outline-edit-note';
import IconHandshake from '~icons/ic/outline-handshake';
import IconQuote from '~icons/ic/outline-request-quote';
import IconNote from '~icons/ic/outline-sticky-note-2';
import styles from './OpenMeeting.module.css';

interface MeetingStepsProps {
  meeting: AppointmentRecord;
  customer: CustomerRecord | undefined;
  actions: ReturnType<typeof useMeetingActions>;
}

export function MeetingSteps({ meeting, customer, actions }: MeetingStepsProps) {
  const { durum, zaman, baslama, kesifNotu, verilenTeklifId } = meeting;
  const isClosed = durum === 'tamam';
  const isMet = durum === 'basladi' || isClosed;
  return (
    <Card>
      <StepRow done title="Görüşme" subtitle={`${formatDayMonthWeekday(zaman)} · ${formatTimeHm(zaman)}`} />
      <StepRow
        done={isMet}
        title="Görüşmeye git"
        subtitle={isMet && baslama ? `Görüşüldü ${formatTimeHm(baslama)}` : undefined}
      >
        {!isMet && (
          <div className={styles.actions}>
            <Button variant="contained" startIcon={<IconHandshake />} onClick={actions.recordMeetingHeld}>
              Gittim, görüştüm
            </Button>
          </div>
        )}
        {isMet && !isClosed && !kesifNotu && (
          <div className={styles.actions}>
            <Button startIcon={<IconNote />} onClick={actions.editMeetingNote}>
              Keşif notu ekle
            </Button>
          </div>
        )}
      </StepRow>
      {kesifNotu && <MeetingNote meeting={meeting} onEdit={actions.editMeetingNote} />}
      <StepRow
        done={isClosed || verilenTeklifId !== null}
        title="Teklif ver"
        subtitle={quoteStepText(meeting)}
      >
        {verilenTeklifId && <GivenQuote id={verilenTeklifId} />}
        {!verilenTeklifId && durum === 'basladi' && customer && (
          <QuoteToGive meeting={meeting} customer={customer} onNone={actions.closeMeetingWithoutQuote} />
        )}
      </StepRow>
    </Card>
  );
}

function quoteStepText({ durum, verilenTeklifId }: AppointmentRecord): string | undefined {
  if (verilenTeklifId || durum === 'basladi') return undefined;
  return durum === 'tamam' ? 'Teklif verilmeden kapandı' : 'Görüşmeden sonra hazırlanır';
}

interface QuoteToGiveProps {
  meeting: AppointmentRecord;
  customer: CustomerRecord;
  onNone: () => void;
}

/** After a second visit the offer that he has goes on: beside a new one he could sign both. */
function QuoteToGive({ meeting, customer, onNone }: QuoteToGiveProps) {
  const now = useNow();
  const sent = useLive(useAppState().sentQuotes).filter(
    (quote) => quote.musteriId === customer.id && mayBeReplaced(quote),
  );
  const isFirst = sent.length === 0;
  return (
    <>
      {sent.map((quote) => (
        <div key={quote.id} className={styles.sentQuote}>
          <div className={styles.quote}>
            <QuoteListTile quote={quote} now={now} namesCustomer={false} />
          </div>
          {/* What he has approved is sold as it is. */}
          {!isSignedByCustomer(quote) && (
            <Button
              variant="contained"
              startIcon={<IconRevise />}
              onClick={() => pushScreen(quoteEditorPage, { customer, quote, isRevision: true, meeting })}
            >
              Revize et
            </Button>
          )}
        </div>
      ))}
      <div className={styles.actions}>
        <Button
          variant={isFirst ? 'contained' : 'text'}
          startIcon={isFirst && <IconQuote />}
          onClick={() => pushScreen(quoteEditorPage, { customer, meeting })}
        >
          {isFirst ? 'Teklif hazırla' : 'Yeni teklif hazırla'}
        </Button>
        <Button onClick={onNone}>Teklif verilmedi</Button>
      </div>
    </>
  );
}

function GivenQuote({ id }: { id: string }) {
  const { value } = useQuery(watchQuote, id);
  const now = useNow();
  return value ? (
    <div className={styles.quote}>
      <QuoteListTile quote={value} now={now} namesCustomer={false} />
    </div>
  ) : null;
}
