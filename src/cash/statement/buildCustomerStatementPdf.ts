/*
 * Lays out finished statement lines as a PDF: a letterhead with the business and the customer, a
 * table of the movements and the closing balance under it. The balances are not reckoned here.
 * They come with the lines, and the closing figure is that of the last line, so lines passed in
 * another order than oldest first would print a wrong total.
 */
import type { Content } from 'pdfmake/interfaces';
import { type StatementLine, statementBalance } from '#/cash/statement/statementLines';
import { buildPdfHeader } from '#/kit/pdf/buildPdfHeader';
import { buildPdfTable } from '#/kit/pdf/buildPdfTable';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfStatementPages } from '#/kit/pdf/pdfStatementPages';
import { writePdf } from '#/kit/pdf/writePdf';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { formatPhoneTr } from '#/kit/text/phones';
import { type CustomerRecord, customerDisplayName, customerNameForDocuments } from '#/model/customer';
import { businessDisplayName, isSalesRepresentative, type UserRecord } from '#/model/user';

interface CustomerStatement {
  customer: CustomerRecord;
  business: UserRecord;
  /** Oldest first. */
  lines: readonly StatementLine[];
  /** Of payments on what was cancelled. */
  note: string | null;
  /**
   * Printed as the date of the paper; it does not limit which lines are shown.
   */
  now: Date;
}

/** The account as it is given to the customer. */
export function buildCustomerStatementPdf(statement: CustomerStatement): Promise<Uint8Array<ArrayBuffer>> {
  const { customer, business } = statement;
  // The fallback also covers an empty string, so the letterhead and the page heading are not left
  // without a name.
  const name = customerNameForDocuments(customer.ad, customer.isletme) || customerDisplayName(customer);
  const author = businessDisplayName(business);
  return writePdf({
    title: `Hesap ekstresi - ${customerDisplayName(customer)}`,
    author,
    sections: [
      {
        ...pdfStatementPages(`${author} · ${name} · Hesap ekstresi`, 'Bu belge fatura yerine geçmez.'),
        letterhead: letterhead(statement, name),
        body: statementBody(statement),
      },
    ],
  });
}

function letterhead({ customer, business, now }: CustomerStatement, name: string): Content {
  // Printed under the name, but left out when it is empty or when the name is already this same
  // number, which would otherwise stand there twice.
  const phone = formatPhoneTr(customer.tel);
  return {
    stack: [
      buildPdfHeader(business, 'Hesap ekstresi', [`Tarih: ${formatDateDdMmYyyy(now)}`], {
        showServiceLine: !isSalesRepresentative(business),
        logoSize: 56,
      }),
      { text: name, bold: true, margin: [0, 12, 0, 0] },
      ...(phone && phone !== name ? [phone] : []),
    ],
    margin: [0, 0, 0, 12],
  };
}

function statementBody({ lines, note }: CustomerStatement): Content[] {
  // Built before the table because both outcomes need it: the table takes it as its closing part,
  // and without movements it is the whole body.
  const closing: Content = {
    stack: [
      {
        text: `Güncel bakiye: ${formatTl(statementBalance(lines))}`,
        bold: true,
        fontSize: 13,
        color: pdfColors.gold,
      },
      ...(note ? [{ text: note, fontSize: 9, color: pdfColors.grey, margin: 0, marginTop: 6 }] : []),
    ],
    alignment: 'right',
    margin: [0, 10, 0, 0],
  };
  // Spares the reader a table of bare headings; the paper then says that the balance is 0 TL, with
  // the note if there is one.
  if (lines.length === 0) return [closing];
  // Leaves the column that does not apply blank, so a payment of 1.000 TL has no 0 TL beside it
  // under the debts. The balance column does not go through here and shows zero as a figure.
  const amount = (value: number) => (value >= 1 ? formatTl(value) : '');
  return [
    buildPdfTable({
      columns: [
        { title: 'Tarih', share: 2 },
        { title: 'Açıklama', share: 5 },
        { title: 'Borç', share: 2, alignRight: true },
        { title: 'Ödeme', share: 2, alignRight: true },
        { title: 'Bakiye', share: 2, alignRight: true },
      ],
      rows: lines.map(({ date, description, debt, payment, balance }) => [
        formatDateDdMmYyyy(date),
        description,
        amount(debt),
        amount(payment),
        formatTl(balance),
      ]),
      closing,
    }),
  ];
}
