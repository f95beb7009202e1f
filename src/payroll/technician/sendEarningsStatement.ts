import type { SessionState } from '#/account/SessionState';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { printPdf } from '#/kit/pdf/sendPdf';
import type { MonthPeriod } from '#/kit/text/periods';
import { toLowerCaseTr } from '#/kit/text/turkish';
import type { EarningsSummary } from '#/model/earnings';
import { businessDisplayName } from '#/model/user';
import { loadSettledBalance } from '#/payroll/balance/loadStaffBalanceTotals';
import { messageStaffMember } from '#/payroll/messageStaffMember';
import { buildEarningsStatementText, type EarningsStatement } from '#/payroll/technician/earningsStatement';
import { type TechnicianWeek, technicianLabel } from '#/payroll/technician/technicianWeeks';

interface ShownWeek extends TechnicianWeek {
  week: MonthPeriod;
  /** Undefined while the screen doesn't know it. */
  summary: EarningsSummary | undefined;
}

export async function sendEarningsStatementWhatsApp(session: SessionState, shown: ShownWeek): Promise<void> {
  const statement = await statementOf(session, shown);
  if (statement)
    await messageStaffMember(session, shown.technician.uid, buildEarningsStatementText(statement));
}

export async function printEarningsStatement(session: SessionState, shown: ShownWeek): Promise<void> {
  const statement = await statementOf(session, shown);
  if (!statement) return;
  const name = toLowerCaseTr(statement.name.replace(/\s/g, '-'));
  const build = async () =>
    (await import('#/payroll/technician/buildEarningsStatementPdf')).buildEarningsStatementPdf(statement);
  await printPdf(build, `hakedis-${name}.pdf`);
}

/** Nobody is sent a balance of which this phone has only a part. */
async function statementOf(
  { repository }: SessionState,
  { technician, jobs, week, summary }: ShownWeek,
): Promise<EarningsStatement | undefined> {
  const known = summary ?? (await loadSettledBalance(repository, technician.uid));
  if (!known) {
    showSnackMessage('Bakiye okunamadı; internet bağlantını kontrol et.');
    return undefined;
  }
  const sender = businessDisplayName(repository.business);
  return { sender, name: technicianLabel(technician), week, jobs, summary: known };
}
