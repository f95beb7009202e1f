import type { Content, TableCell } from 'pdfmake/interfaces';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { writePdf } from '#/kit/pdf/writePdf';
import { addDays } from '#/kit/text/calendar';
import { formatDateLong, formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { earningsBalance } from '#/model/earnings';
import type { EarningsStatement } from '#/payroll/technician/earningsStatement';
import { earnedIn, earningOf } from '#/payroll/technician/technicianWeeks';

/** A technician's week on paper. He signs for the money that he gets with it. */
export function buildEarningsStatementPdf(statement: EarningsStatement): Promise<Uint8Array<ArrayBuffer>> {
  const { sender, name, week, jobs, summary } = statement;
  const balance = earningsBalance(summary);
  const days = `${formatDateLong(week.start)} – ${formatDateLong(addDays(week.end, -1))}`;
  return writePdf({
    title: `Hak ediş - ${name}`,
    author: sender,
    sections: [
      {
        margins: [36, 36, 36, 36],
        body: [
          { text: `${sender} · Hak ediş`, bold: true, fontSize: 16 },
          { text: `${name} · ${days}`, margin: [0, 0, 0, 14] },
          jobTable(statement),
          {
            text: `Bu hafta ${formatLira(earnedIn(jobs))}`,
            bold: true,
            alignment: 'right',
            margin: [0, 10, 0, 18],
          },
          {
            unbreakable: true,
            stack: [
              { text: 'Bakiye (bugüne kadar)', bold: true, margin: [0, 0, 0, 4] },
              figure('Hak ediş', summary.jobs),
              ...(summary.entitlements === 0 ? [] : [figure('Maaş ve prim', summary.entitlements)]),
              figure('Ödenen', summary.paid),
              figure('Avans', summary.advances),
              pdfRule(0.8, 'black'),
              figure(balance < 0 ? 'Fazla ödeme' : 'Kalan alacak', Math.abs(balance), true),
              {
                columns: [`Teslim alan: ${name}`, { width: 'auto', text: 'İmza: ______________________' }],
                margin: [0, 36, 0, 0],
              },
            ],
          },
        ],
      },
    ],
  });
}

const figure = (label: string, amount: number, bold = false): Content => ({
  columns: [label, { width: 'auto', text: formatLira(amount) }],
  margin: [0, 2, 0, 2],
  bold,
});

function jobTable({ jobs }: EarningsStatement): Content {
  const somePaid = jobs.some(({ hakedisOdeme }) => hakedisOdeme);
  const head = ['Tarih', 'Müşteri', 'İş', 'Tutar', ...(somePaid ? ['Ödeme'] : [])];
  const rows = jobs.map((job) => [
    formatDayMonth(job.zaman),
    job.musteriAd,
    joinNonBlankWithDot([job.hakedisKalem, job.aciklama]),
    earningOf(job, 'yazılmadı'),
    ...(somePaid ? [job.hakedisOdeme ? formatDayMonth(job.hakedisOdeme) : ''] : []),
  ]);
  const headCells = head.map((text): TableCell => ({ text, bold: true, alignment: 'center' }));
  return {
    table: {
      headerRows: 1,
      dontBreakRows: true,
      widths: ['auto', '*', '*', 'auto', ...(somePaid ? ['auto'] : [])],
      body: [headCells, ...rows],
    },
    layout: {
      paddingLeft: () => 6,
      paddingRight: () => 6,
      paddingTop: () => 6,
      paddingBottom: () => 6,
    },
  };
}
