/*
 * Lays out one member's account for a period as a PDF and returns its bytes. The letterhead names
 * the business and the member; the body follows with the table of movements, the closing balance,
 * a legal remark and two signature lines. Opening balance, running balances and totals arrive
 * ready in `statement`, so this code decides only how they look. The account's own texts pass
 * through `withTl` to match the amounts formatted here.
 */
import type { Content } from 'pdfmake/interfaces';
import { buildPdfHeader } from '#/kit/pdf/buildPdfHeader';
import { buildPdfTable, pdfTableCell } from '#/kit/pdf/buildPdfTable';
import { pdfCaptioned } from '#/kit/pdf/pdfCaptioned';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { pdfStatementPages } from '#/kit/pdf/pdfStatementPages';
import { writePdf } from '#/kit/pdf/writePdf';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { businessDisplayName, type UserRecord } from '#/model/user';
import type { AccountStatement } from '#/payroll/ledger/accountLines';
import type { AccountMember } from '#/payroll/ledger/accountMember';
import type { StatementPeriod } from '#/payroll/statement/statementPeriods';

interface StaffStatement {
  member: Pick<AccountMember, 'name' | 'departments' | 'pay'>;
  business: UserRecord;
  period: StatementPeriod;
  statement: AccountStatement;
  /**
   * Printed as the day of issue. The caller passes it in, so that paper and file name can show the
   * same day.
   */
  now: Date;
}

/** "Hesap dökümü": a member's account of one period, for him to sign. */
export function buildStaffAccountStatementPdf(printed: StaffStatement): Promise<Uint8Array<ArrayBuffer>> {
  const { member, business, period } = printed;
  const author = businessDisplayName(business);
  return writePdf({
    title: `Hesap dökümü - ${member.name}`,
    author,
    sections: [
      {
        ...pdfStatementPages(`${author} · ${member.name} · Hesap dökümü · ${period.label}`),
        letterhead: buildStatementHeader(printed),
        body: buildStatementBody(printed),
      },
    ],
  });
}

/** Documents write TL, the account's texts the sign. */
const withTl = (text: string) => text.replaceAll('\u00a0₺', ' TL').replaceAll('₺', 'TL');
/**
 * The minus sign is set by hand before the formatted positive amount, so -1500 becomes a minus
 * followed by the text for 1500. Needed for balances and category totals, which can fall below
 * zero.
 */
const signedTl = (amount: number) => (amount < 0 ? `-${formatTl(-amount)}` : formatTl(amount));

function buildStatementHeader({ member, business, period, now }: StaffStatement): Content {
  // Captions without a value are dropped, so a member with no department gets two columns instead
  // of a gap; the `*` columns share the width that is left.
  const about = [
    { caption: 'Çalışan', value: member.name, width: '*' },
    { caption: 'Departman', value: member.departments, width: '*' },
    { caption: 'Ücret', value: withTl(member.pay), width: '40%' },
  ].filter(({ value }) => value !== '');
  return {
    stack: [
      buildPdfHeader(business, 'Hesap dökümü', [period.label, `Düzenlenme: ${formatDateDdMmYyyy(now)}`], {
        logoSize: 56,
      }),
      {
        columns: about.map(({ caption, value, width }) => ({ width, ...pdfCaptioned(caption, [value]) })),
        columnGap: 12,
        margin: [0, 12, 0, 0],
      },
    ],
    margin: [0, 0, 0, 12],
  };
}

function buildStatementBody({ member, period, statement }: StaffStatement): Content[] {
  const { lines, opening, earned, paid } = statement;
  const total = (text: string, alignRight = false) => pdfTableCell(text, { bold: true, alignRight });
  // Called with the effect and with its negative, so a movement lands in just one of the two
  // columns: 30.000 stands under "Hak edilen", while -5.000 appears as 5.000 under "Ödenen". An
  // effect of 0 leaves both blank.
  const amount = (value: number) => (value > 0 ? formatTl(value) : '');
  // Each row must supply five cells in the order of the columns. The first carries the opening
  // balance under the period's first day, so that the running balances below have a visible
  // starting point; the last sums the period and leaves the balance cell empty.
  return [
    buildPdfTable({
      columns: [
        { title: 'Tarih', share: 2 },
        { title: 'Açıklama', share: 5.5 },
        { title: 'Hak edilen', share: 2.2, alignRight: true },
        { title: 'Ödenen', share: 2.2, alignRight: true },
        { title: 'Bakiye', share: 2.2, alignRight: true },
      ],
      rows: [
        [formatDateDdMmYyyy(period.start), 'Devreden bakiye', '', '', signedTl(opening)],
        ...lines.map(({ line, balance }) => [
          formatDateDdMmYyyy(line.date),
          withTl(joinNonBlankWithDot([line.title, line.detail])),
          amount(line.effect),
          amount(-line.effect),
          signedTl(balance),
        ]),
        ['', total('Dönem toplamı'), total(formatTl(earned), true), total(formatTl(paid), true), ''],
      ],
    }),
    closingBlock(statement),
    {
      text: 'Bu döküm firma içi hesap özetidir; ücret hesap pusulası (bordro) yerine geçmez. Tutarlar nettir; SGK ve vergi kesintileri bordroda gösterilir.',
      fontSize: 8.5,
      color: pdfColors.grey,
      margin: [0, 14, 0, 0],
    },
    {
      unbreakable: true,
      columns: ['Firma yetkilisi', `Çalışan · ${member.name}`].map((label) => ({
        width: '*',
        stack: [pdfRule(0.8, 'black'), { text: label, color: pdfColors.grey, margin: [0, 4, 0, 0] }],
      })),
      columnGap: 40,
      margin: [0, 36, 0, 0],
    },
  ];
}

/**
 * The sign of `closing` picks the caption and the amount is printed without it: -2.000 reads as
 * 2.000 overpaid. A balance of exactly 0 falls under the caption for what the member is owed.
 * `unbreakable` keeps totals and result together on one page.
 */
function closingBlock({ totals, closing }: AccountStatement): Content {
  return {
    unbreakable: true,
    columns: [
      {
        width: '*',
        stack: totals.map(({ category, total }) => ({
          columns: [{ text: category, width: 120, color: pdfColors.grey }, signedTl(total)],
        })),
      },
      {
        width: 'auto',
        table: {
          body: [
            [
              {
                border: [false, false, false, false],
                fillColor: pdfColors.tableHeader,
                alignment: 'right',
                margin: [10, 8, 10, 8],
                stack: [
                  {
                    text: closing < 0 ? 'DÖNEM SONU · FAZLA ÖDEME' : 'DÖNEM SONU · ÇALIŞANIN ALACAĞI',
                    fontSize: 7.5,
                    color: pdfColors.grey,
                  },
                  { text: formatTl(Math.abs(closing)), bold: true, fontSize: 15, color: pdfColors.gold },
                ],
              },
            ],
          ],
        },
      },
    ],
    columnGap: 12,
    margin: [0, 12, 0, 0],
  };
}
