import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { businessDisplayName, type UserRecord } from '#/model/user';
import { type AccountLine, accountStatementForPeriod } from '#/payroll/ledger/accountLines';
import type { AccountMember } from '#/payroll/ledger/accountMember';
import { askStatementPeriod } from '#/payroll/statement/askStatementPeriod';
import { buildStaffAccountStatementPdf } from '#/payroll/statement/buildStaffAccountStatementPdf';
import { pdfPreviewPage } from '#/reports/pdf/pages';

interface ShownAccount {
  member: AccountMember;
  business: UserRecord;
  /** Newest first. */
  lines: readonly AccountLine[];
  balance: number;
  /** Before this day something may be missing. */
  listedSince: Date | undefined;
  /** The month that is shown. */
  month: Date;
}

/** "PDF al": the account of a period, to look at and to send. */
export async function openStaffAccountStatementPdf(account: ShownAccount): Promise<void> {
  const { member, business, lines, balance, listedSince, month } = account;
  const period = await askStatementPeriod(month);
  if (!period) return;
  if (listedSince && listedSince > period.start)
    showSnackMessage('Döküm son 500 kayıttan hazırlandı; daha eskisi listede yok.');

  const now = new Date();
  const statement = accountStatementForPeriod(lines, balance, period);
  const [firstName] = member.name.trim().split(/\s/, 1);
  const greeting = `Merhaba ${firstName},\n${period.label} hesap dökümün ektedir.\n\n${businessDisplayName(business)}`;
  await pushScreen(pdfPreviewPage, {
    title: 'Hesap dökümü',
    fileName: `hesap-dokumu-${formatDateDdMmYyyy(now).replaceAll('.', '-')}.pdf`,
    build: () => buildStaffAccountStatementPdf({ member, business, period, statement, now }),
    ...(!member.isOwn && { message: greeting }),
  });
}
