import Button from '@mui/material/Button';
import { useAppState, useCurrentUser } from '#/account/appState';
import { ActionButton } from '#/kit/controls/ActionButton';
import { LabelledAction } from '#/kit/controls/LabelledAction';
import { Card } from '#/kit/frames/Card';
import { toneColors } from '#/kit/statusTone';
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { MonthPeriod } from '#/kit/text/periods';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { equalsFoldedTr } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import { hasOpenItems } from '#/model/awaitsDecision';
import { countsForEarnings, earningsBalance, earnsByJob, earnsNothing } from '#/model/earnings';
import { effectivePayScheme, hasPerJobPay, type StaffPayProfile } from '#/model/payProfile';
import { mayPayStaffMember } from '#/model/rights';
import type { StaffBalance } from '#/payroll/balance/useStaffBalances';
import { editJobEarning } from '#/payroll/earning/editJobEarning';
import { askStaffAdvanceOrPayment } from '#/payroll/payment/askStaffAdvanceOrPayment';
import {
  printEarningsStatement,
  sendEarningsStatementWhatsApp,
} from '#/payroll/technician/sendEarningsStatement';
import { earnedIn, type TechnicianWeek, technicianLabel } from '#/payroll/technician/technicianWeeks';
import IconPrint from '~icons/ic/outline-print';
import styles from './TechnicianWeekCard.module.css';

interface TechnicianWeekCardProps extends TechnicianWeek {
  week: MonthPeriod;
  profile: StaffPayProfile | undefined;
  /** All that he has ever earned and got; undefined until there is something to add up. */
  balance: StaffBalance | undefined;
}

/** What one technician finished in the week, and what each job earned him. */
export function TechnicianWeekCard({ technician, jobs, week, profile, balance }: TechnicianWeekCardProps) {
  const session = useAppState();
  const viewer = useCurrentUser();
  const isSalaried = profile !== undefined && !hasPerJobPay(effectivePayScheme(profile));
  const mayPay = mayPayStaffMember(viewer, technician.uid);
  const unwritten = isSalaried ? 0 : jobs.filter((job) => countsForEarnings(job) && job.hakedis < 1).length;
  const summary = balance?.summary;
  const shown = { technician, jobs, week, summary };

  async function writeEarning(job: AppointmentRecord) {
    if (await editJobEarning(session, job, profile)) balance?.retry();
  }
  async function pay(proposed: number) {
    const proposal = { isAdvance: false, proposed };
    if (await askStaffAdvanceOrPayment(session.repository, technician, proposal)) balance?.retry();
  }

  return (
    <Card>
      <div className={styles.head}>
        <h2>{technicianLabel(technician)}</h2>
        <span>
          {jobs.length} iş · {formatLira(earnedIn(jobs))}
        </span>
      </div>
      {jobs.map((job) => (
        <div key={job.id} className={styles.job}>
          <div className={styles.texts}>
            <span className={styles.title}>
              {joinNonBlankWithDot([formatDayMonth(job.zaman), job.musteriAd])}
            </span>
            <JobDetail job={job} />
          </div>
          <ActionButton
            variant="outlined"
            size="small"
            disabled={
              !mayPay || !earnsByJob(job) || job.hakedisOdeme !== null || (isSalaried && job.hakedis < 1)
            }
            aria-label={`${job.musteriAd} hak edişi: ${earningText(job, isSalaried)}`}
            onClick={() => writeEarning(job)}
          >
            {earningText(job, isSalaried)}
          </ActionButton>
        </div>
      ))}
      {unwritten > 0 && <p className={styles.note}>{unwritten} işin tutarı yazılmadı.</p>}
      <div className={styles.actions}>
        <ActionButton
          variant="outlined"
          startIcon={<IconPrint />}
          onClick={() => printEarningsStatement(session, shown)}
        >
          Yazdır
        </ActionButton>
        <LabelledAction label="WhatsApp" onPressed={() => sendEarningsStatementWhatsApp(session, shown)} />
      </div>
      {summary && jobs.some((job) => countsForEarnings(job) && job.hakedis >= 1) && (
        <OpenBalance
          balance={earningsBalance(summary)}
          isAllWritten={unwritten === 0}
          onPay={mayPay ? pay : undefined}
        />
      )}
    </Card>
  );
}

function earningText(job: AppointmentRecord, isSalaried: boolean): string {
  const { hakedis } = job;
  if (!earnsByJob(job)) return 'Keşif';
  if (hakedis >= 1 || earnsNothing(job)) return formatLira(hakedis);
  return isSalaried ? 'Maaşlı' : 'Tutar yaz';
}

function JobDetail({ job }: { job: AppointmentRecord }) {
  const isUnfinished = hasOpenItems(job) || job.kontrol === 'eksik';
  const text = joinNonBlankWithDot([
    job.hakedisKalem,
    equalsFoldedTr(job.aciklama, job.hakedisKalem) ? '' : job.aciklama,
    isUnfinished ? 'Eksik açık' : '',
    job.hakedisOdeme ? `Ödendi ${formatDayMonth(job.hakedisOdeme)}` : '',
  ]);
  if (!text) return null;
  return (
    <span className={styles.detail} style={isUnfinished ? { color: toneColors('uyari').color } : undefined}>
      {text}
    </span>
  );
}

interface OpenBalanceProps {
  balance: number;
  isAllWritten: boolean;
  onPay: ((balance: number) => unknown) | undefined;
}

/** Whether the week has been paid: the balance knows no weeks, so it is closed with the whole. */
function OpenBalance({ balance, isAllWritten, onPay }: OpenBalanceProps) {
  if (balance < 1)
    return (
      <p className={styles.closed} style={{ color: toneColors('tamam').color }}>
        Bakiye kapandı · {isAllWritten ? 'bu haftanın hak edişi ödendi' : 'yazılan hak ediş ödendi'}
      </p>
    );
  return (
    <Button
      variant="outlined"
      color="inherit"
      className={styles.open}
      disabled={!onPay}
      onClick={() => onPay?.(balance)}
    >
      <span>Bakiyede {formatLira(balance)} ödenmemiş</span>
      {onPay && <b>Ödeme yap</b>}
    </Button>
  );
}
