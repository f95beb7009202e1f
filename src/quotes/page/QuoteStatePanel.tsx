import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchAppointment } from '#/data/appointmentQueries';
import { useLive } from '#/data/useLive';
import { ActionButton } from '#/kit/controls/ActionButton';
import { useNow } from '#/kit/useNow';
import type { Icon } from '#/kit/views/icon';
import { cancellationLine } from '#/model/cancellation';
import { isQuoteDraftOrSent, isRetailSale, quoteCancellation } from '#/model/quote';
import { finishedWorkNote } from '#/quotes/ending/cancelQuoteTexts';
import { quoteStageList, quoteStagesDone } from '#/quotes/jobStages';
import { QuoteSendBar } from '#/quotes/page/QuoteSendBar';
import { type QuoteAction, type QuoteStepButton, quoteSteps } from '#/quotes/page/quoteSteps';
import { useQuoteActions } from '#/quotes/page/useQuoteActions';
import type { QuoteOnPage } from '#/quotes/page/useQuoteOnPage';
import { SaleRefunds } from '#/quotes/sale/SaleRefunds';
import { quoteSendKind } from '#/quotes/send/sendRules';
import { withColleagueText } from '#/quotes/withColleague';
import IconCall from '~icons/ic/outline-call';
import IconDraw from '~icons/ic/outline-draw';
import IconEdit from '~icons/ic/outline-edit';
import IconHelp from '~icons/ic/outline-help-outline';
import IconHourglass from '~icons/ic/outline-hourglass-empty';
import IconPayments from '~icons/ic/outline-payments';
import IconSale from '~icons/ic/outline-point-of-sale';
import IconSend from '~icons/ic/outline-send';
import IconVerified from '~icons/ic/outline-verified';
import IconBlock from '~icons/ic/round-block';
import IconCheck from '~icons/ic/round-check';
import IconStages from '~icons/ic/round-checklist';
import IconEvent from '~icons/ic/round-event';
import IconHistory from '~icons/ic/round-history';
import IconSchedule from '~icons/ic/round-schedule';
import styles from './QuoteStatePanel.module.css';

/** Where the quote stands, and the next step. */
export function QuoteStatePanel({ page }: { page: QuoteOnPage }) {
  const { quote, customer, isWithColleague, sending } = page;
  const { professions } = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const actions = useQuoteActions(page);
  const now = useNow();
  const stages = quoteStageList({ chosen: business.meslekler, professions: useLive(professions) });
  const cancellation = quoteCancellation(quote);

  if (cancellation) {
    return (
      <div className={styles.panel}>
        <p className={styles.note}>
          {cancellationLine(cancellation)}. {isRetailSale(quote) ? 'Satış' : 'Teklif'} kapandı; kayıt
          saklanır, satışlara ve alacağa girmez.
        </p>
        {quote.randevuId && <FinishedWorkNote appointmentId={quote.randevuId} />}
        <SaleRefunds quote={quote} />
      </div>
    );
  }
  const steps = quoteSteps(quote, {
    person,
    business,
    now,
    customerIsKnown: customer !== undefined,
    stages: { done: quoteStagesDone(quote, stages), all: stages.length },
  });
  // One button stands out: what comes next.
  const next = steps.flat().find((step) => typeof step !== 'string' && looks[step.action].filled);
  return (
    <div className={styles.panel}>
      <QuoteSendBar kind={quoteSendKind(quote, { person, business })} sending={sending} />
      {isWithColleague && (isQuoteDraftOrSent(quote) || quote.durum === 'ret') && (
        <p className={styles.note}>{withColleagueText}</p>
      )}
      {steps.map((step) =>
        typeof step === 'string' ? (
          <p key={step} className={styles.note}>
            {step}
          </p>
        ) : (
          <div key={step[0]!.action} className={styles.row}>
            {step.map((button) => (
              <StepButton
                key={button.action}
                button={button}
                isNext={button === next}
                onPressed={actions[button.action]}
              />
            ))}
          </div>
        ),
      )}
    </div>
  );
}

function FinishedWorkNote({ appointmentId }: { appointmentId: string }) {
  const { value } = useQuery(watchAppointment, appointmentId);
  const note = finishedWorkNote(value);
  return note && <p className={styles.note}>{note}</p>;
}

const looks: Record<QuoteAction, { filled?: boolean; red?: boolean; icon?: Icon }> = {
  requestApproval: { filled: true, icon: IconSend },
  edit: { filled: true, icon: IconEdit },
  revise: { icon: IconEdit },
  openNewVersion: { icon: IconHistory },
  openStages: { icon: IconStages },
  recordClosing: { icon: IconCheck },
  askResult: { icon: IconHelp },
  callCustomer: { icon: IconCall },
  askLater: { icon: IconSchedule },
  lose: { red: true },
  refuse: { red: true },
  sell: { filled: true, icon: IconSale },
  plan: { filled: true, icon: IconEvent },
  openVisit: { icon: IconEvent },
  reopen: {},
  takePayment: { filled: true, icon: IconPayments },
  signContract: { filled: true, icon: IconDraw },
  awaitContract: { icon: IconHourglass },
  sendContract: { icon: IconVerified },
  cancelAsApprover: { red: true, icon: IconBlock },
};

interface StepButtonProps {
  button: QuoteStepButton;
  isNext: boolean;
  onPressed: () => unknown;
}

function StepButton({ button, isNext, onPressed }: StepButtonProps) {
  const { red, icon: Picture } = looks[button.action];
  return (
    <ActionButton
      variant={isNext ? 'contained' : 'outlined'}
      color={red ? 'error' : 'primary'}
      className={isNext ? styles.main : styles.other}
      startIcon={Picture && <Picture />}
      disabled={button.disabled ?? false}
      onClick={onPressed}
    >
      {button.label}
    </ActionButton>
  );
}
