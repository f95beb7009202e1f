/*
 * Takes an open account page to a PDF preview: ask for the period, make sure the lines reach back
 * far enough, cut the statement out of them and push the preview. Lines already on the page are
 * used whenever they cover the period; older ones are read only if they don't. Stepping back from
 * the period sheet ends it all without a message.
 */
import { firstValueFrom } from 'rxjs';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { pushScreen } from '#/kit/pages/pageStack';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { fileSlug } from '#/kit/text/fileNames';
import { businessDisplayName, type UserRecord } from '#/model/user';
import { watchStaffRecords } from '#/payroll/balance/watchStaffRecords';
import {
  type AccountLine,
  accountStatementForPeriod,
  buildAccountLines,
} from '#/payroll/ledger/accountLines';
import type { AccountMember } from '#/payroll/ledger/accountMember';
import { buildStaffAccountStatementPdf } from '#/payroll/statement/buildStaffAccountStatementPdf';
import { pickStatementPeriod } from '#/payroll/statement/pickStatementPeriod';

interface ShownAccount {
  repository: DataRepository;
  member: AccountMember;
  business: UserRecord;
  /** Newest first. */
  lines: readonly AccountLine[];
  /**
   * Used together with `lines` to work out the statement, even when older lines were fetched in
   * between.
   */
  balance: number;
  /** Before this day something may be missing. */
  listedSince: Date | undefined;
  /** The month that is shown. */
  month: Date;
}

/** "PDF al": the account of a period, to look at and to send. */
export async function openStaffAccountStatementPdf(account: ShownAccount): Promise<void> {
  const { member, business, balance, month } = account;
  const period = await pickStatementPeriod(month);
  if (!period) return;
  const { lines, listedSince } = await linesSince(period.start, account);
  // Still true when the older records couldn't be read or didn't reach back far enough; the PDF is
  // made all the same, with this notice.
  if (listedSince && listedSince > period.start)
    showSnackMessage('Döküm son 500 kayıttan hazırlandı; daha eskisi listede yok.');

  const now = new Date();
  const statement = accountStatementForPeriod(lines, balance, period);
  // "Ayşe Nur" gives "Ayşe". The greeting goes along only when the account isn't the viewer's own.
  const [firstName] = member.name.trim().split(/\s/, 1);
  const greeting = `Merhaba ${firstName},\n${period.label} hesap dökümün ektedir.\n\n${businessDisplayName(business)}`;
  await pushScreen(pdfPreviewPage, {
    title: 'Hesap dökümü',
    fileName: `hesap-dokumu-${fileSlug(member.name, 'ekip')}-${formatDateDdMmYyyy(now).replaceAll('.', '-')}.pdf`,
    build: () => buildStaffAccountStatementPdf({ member, business, period, statement, now }),
    ...(!member.isOwn && { message: greeting }),
  });
}

/** What the page shows may begin later than the period: then the rest is fetched, if it can be. */
async function linesSince(
  start: Date,
  account: ShownAccount,
): Promise<Pick<ShownAccount, 'lines' | 'listedSince'>> {
  const { repository, member, listedSince } = account;
  // No `listedSince` means that nothing is missing, and a list starting on or before `start` is
  // enough.
  if (!listedSince || listedSince <= start) return account;
  // Takes the first result of the watch and then unsubscribes, as a statement needs one reading
  // and no updates.
  const fetched = firstValueFrom(watchStaffRecords(repository, member.uid, start));
  try {
    const all = await whileBusy('Eski kayıtlar okunuyor…', fetched);
    // If even the fetched records begin too late, the lines of the page are kept.
    if (all.listedSince && all.listedSince > start) return account;
    return { lines: buildAccountLines(all, member), listedSince: all.listedSince };
  } catch (error) {
    // A failed read isn't passed on: the caller gets the page's lines with their late
    // `listedSince` and shows its notice.
    console.error('Eski kayıtlar okunamadı: ', error);
    return account;
  }
}
