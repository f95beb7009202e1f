import Button from '@mui/material/Button';
import type { HomeCard } from '#/app/attention/homeCard';
import { QuoteApprovalCard } from '#/app/dashboard/QuoteApprovalCard';
import { TeamWaitingGroup } from '#/app/dashboard/TeamWaitingGroup';
import {
  attentionButton,
  attentionDetail,
  carriedOverSummary,
  carriedOverTitle,
} from '#/app/dashboard/waitingForYou';
import { dailyPlanPage } from '#/jobs/pages';
import { ActionButton } from '#/kit/controls/ActionButton';
import { Card } from '#/kit/frames/Card';
import { DashboardSectionTitle } from '#/kit/frames/DashboardSectionTitle';
import { pushScreen } from '#/kit/pages/pageStack';
import { AlertGroupCard } from '#/kit/views/AlertGroupCard';
import { SkeletonLines } from '#/kit/views/SkeletonBar';
import type { AppointmentRecord } from '#/model/appointment';
import type { QuoteRecord } from '#/model/quote';
import { opensQuotes } from '#/quotes/pages';
import IconHistory from '~icons/ic/baseline-history';
import IconCheck from '~icons/ic/outline-check-circle';
import styles from './WaitingForYouBlock.module.css';

interface WaitingForYou {
  awaitingApproval: readonly QuoteRecord[];
  /** What nobody of the staff sees to. */
  mine: readonly HomeCard[];
  team: readonly HomeCard[];
  /** Open jobs of earlier days; the office's, when there is one. */
  carriedOver: readonly AppointmentRecord[];
  hasOffice: boolean;
}

interface WaitingForYouBlockProps {
  waiting: WaitingForYou;
  isLoading: boolean;
  now: Date;
}

/** "Senden bekleyenler": what the owner has to decide, and folded away what his staff does. */
export function WaitingForYouBlock({ waiting, isLoading, now }: WaitingForYouBlockProps) {
  const { awaitingApproval, mine, team, carriedOver, hasOffice } = waiting;
  const carriedOverCard = carriedOver.length > 0 && <CarriedOverCard jobs={carriedOver} now={now} />;
  const isOwn = carriedOverCard && !hasOffice;
  const count = awaitingApproval.length + mine.length + (isOwn ? 1 : 0);
  const moreQuotes = awaitingApproval.length - 4;
  const teamCount = team.length + (carriedOverCard && hasOffice ? 1 : 0);

  return (
    <Card>
      <DashboardSectionTitle
        title="Senden bekleyenler"
        count={count > 0 && !isLoading ? String(count) : undefined}
        highlight
      />
      {count === 0 && isLoading && <SkeletonLines count={2} />}
      {count === 0 && !isLoading && (
        <p className={styles.nothing}>
          <IconCheck aria-hidden />
          Şu an senden bekleyen bir şey yok.
        </p>
      )}
      <div className={styles.entries}>
        {isOwn && carriedOverCard}
        {awaitingApproval.slice(0, 4).map((quote) => (
          <QuoteApprovalCard key={quote.id} quote={quote} />
        ))}
        {moreQuotes > 0 && (
          <div>
            <Button className={styles.more} onClick={opensQuotes('onay')}>
              {moreQuotes} teklif daha onay bekliyor
            </Button>
          </div>
        )}
        {mine.map((card) => (
          <AttentionItemCard key={card.title} card={card} />
        ))}
        {teamCount > 0 && (
          <TeamWaitingGroup count={teamCount} cards={team} carriedOver={hasOffice ? carriedOver : []}>
            {hasOffice && carriedOverCard}
            {team.map((card) => (
              <AttentionItemCard key={card.title} card={card} />
            ))}
          </TeamWaitingGroup>
        )}
      </div>
    </Card>
  );
}

function CarriedOverCard({ jobs, now }: { jobs: readonly AppointmentRecord[]; now: Date }) {
  return (
    <AlertGroupCard
      icon={IconHistory}
      tone="hata"
      title={carriedOverTitle(jobs)}
      description={carriedOverSummary(jobs, now)}
    >
      <Button variant="outlined" onClick={() => pushScreen(dailyPlanPage)}>
        Günün planı
      </Button>
    </AlertGroupCard>
  );
}

function AttentionItemCard({ card }: { card: HomeCard }) {
  const button = attentionButton(card);
  return (
    <AlertGroupCard
      icon={card.icon}
      tone={card.severity}
      title={card.summary}
      description={attentionDetail(card)}
    >
      {button && (
        <ActionButton variant="outlined" onClick={button.run}>
          {button.label}
        </ActionButton>
      )}
    </AlertGroupCard>
  );
}
