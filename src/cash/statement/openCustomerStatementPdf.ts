/*
 * Opens the preview of a customer's statement, with the file name, the way to build the PDF and
 * the text to send along. The lines and the note are worked out from the books before the preview
 * opens.
 */
import { buildCustomerStatementPdf } from '#/cash/statement/buildCustomerStatementPdf';
import { buildStatementLines, statementNote } from '#/cash/statement/statementLines';
import { statementShareText } from '#/cash/statement/statementMessages';
import type { CustomerBooks } from '#/data/customerBooks';
import { pushScreen } from '#/kit/pages/pageStack';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { fileSlug } from '#/kit/text/fileNames';
import { formatTl } from '#/kit/text/money';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import type { UserRecord } from '#/model/user';

interface Statement {
  customer: CustomerRecord;
  business: UserRecord;
  books: CustomerBooks;
}

/** The statement as paper, to look at and to send. */
export function openCustomerStatementPdf({ customer, business, books }: Statement): Promise<void> {
  // One moment for the file name, the date on the paper and the message, so the three cannot name
  // different days around midnight.
  const now = new Date();
  const lines = buildStatementLines(books);
  const note = statementNote(books, formatTl);
  return pushScreen(pdfPreviewPage, {
    title: 'Hesap ekstresi',
    fileName: `hesap-ekstresi-${fileSlug(customerDisplayName(customer), 'musteri')}-${formatDateDdMmYyyy(now)}.pdf`,
    // Uses the lines as they were at the tap; movements that arrive while the preview is open are
    // not in it.
    build: () => buildCustomerStatementPdf({ customer, business, lines, note, now }),
    message: statementShareText({ customer, business, now }),
  });
}
