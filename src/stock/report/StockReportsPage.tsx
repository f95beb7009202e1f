/*
 * Lets the user choose a stock report and its time range, shows the result and saves its sheet as
 * a workbook. The chosen kind and range are the page's state; useReport turns them into a phase, a
 * report and a warning, and the phase decides between spinner, retry view and table. A change of
 * either choice goes through state, so the report follows from the next render. The table and the
 * export button read the same report, so the file belongs to what is on screen.
 */
import Button from '@mui/material/Button';
import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { ActionButton } from '#/kit/controls/ActionButton';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { pickDate } from '#/kit/dialogs/pickDate';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { usePage } from '#/kit/pages/usePage';
import { atTime, momentAt } from '#/kit/text/calendar';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { fileSlug } from '#/kit/text/fileNames';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { RetryView } from '#/kit/views/RetryView';
import { saveWorkbook } from '#/kit/xlsx/saveWorkbook';
import { ReportTable } from '#/stock/report/ReportTable';
import { type ReportKind, type ReportRange, reportKinds, useReport } from '#/stock/report/useReport';
import IconCalendar from '~icons/ic/outline-calendar-today';
import IconInsights from '~icons/ic/outline-insights';
import IconTable from '~icons/ic/outline-table-view';
import styles from './StockReportsPage.module.css';

/**
 * The key is the number of days that goes into the range, so a new period needs no other change
 * here.
 */
const periods = [
  { key: 30, label: 'Son 30 gün' },
  { key: 90, label: 'Son 90 gün' },
  { key: 365, label: 'Son 1 yıl' },
];

/** What lies in the stock, where it goes and what it is worth. */
export function StockReportsPage() {
  // Without isletme the report on technicians isn't offered.
  const { isletme } = useBusiness();
  const { isOpen } = usePage();
  const [kind, setKind] = useState<ReportKind>('Stok durumu');
  // One object holds the day count and the inventory date, so each change must spread the old
  // range or the other value is lost. The initializer is a function so that the date is made once
  // and not at each render.
  const [range, setRange] = useState<ReportRange>(() => ({ days: 30, inventoryDate: new Date() }));
  const { phase, report, warning } = useReport(kind, range);
  const offered = reportKinds.filter((one) => isletme || one !== 'Usta tüketimi');
  // The status report and the inventory take no day count, so the period choice is hidden for
  // them. The chosen days stay in the range and hold again when another report is picked.
  const isOfPeriod = kind !== 'Stok durumu' && kind !== 'Envanter';

  async function pickInventoryReportDate() {
    const { inventoryDate } = range;
    const day = await pickDate({ first: momentAt(2024, 1), initial: inventoryDate, last: new Date() });
    // The dialog may outlast the page, hence the second look at isOpen. The end of the day is
    // taken because the inventory removes what moved after the moment: with midnight, that day's
    // own movements would be taken out too.
    if (day && isOpen()) setRange({ ...range, inventoryDate: atTime(day, 23, 59, 59) });
  }

  function exportStockReport() {
    // The dots of the date become dashes, as in 07-12-2026, which leaves the one before xlsx as
    // the only dot that the date part could have added.
    const today = formatDateDdMmYyyy(new Date()).replaceAll('.', '-');
    return saveWorkbook(`ortafel-${fileSlug(kind, 'rapor')}-${today}.xlsx`, new Map([[kind, report.sheet]]));
  }

  // Retry sets a copy of the range with the same values: React skips a state update that gets the
  // identical object. A report counts as empty when it has neither summary nor rows, and then the
  // export button is absent as well.
  return (
    <>
      <TopBar title="Stok raporları" />
      <PageWidthBox>
        <PageColumn>
          <SingleChoice label="Rapor" options={offered} value={kind} onChosen={setKind} />
          {isOfPeriod && (
            <SingleChoice
              label="Dönem"
              options={periods}
              value={range.days}
              onChosen={(days) => setRange({ ...range, days })}
            />
          )}
          {kind === 'Envanter' && (
            <Button className={styles.date} startIcon={<IconCalendar />} onClick={pickInventoryReportDate}>
              Tarih: {formatDateDdMmYyyy(range.inventoryDate)}
            </Button>
          )}
          {report.note && <Note>{report.note}</Note>}
          {phase === 'loading' && <LoadingView />}
          {phase === 'failed' && (
            <RetryView
              title="Rapor okunamadı"
              message="Stok hareketlerine ulaşılamadı. İnternet bağlantını kontrol edip yeniden dene."
              onRetry={() => setRange({ ...range })}
            />
          )}
          {phase === 'here' &&
            (report.summary || report.rows.length > 0 ? (
              <>
                {warning && <p className={styles.warning}>{warning}</p>}
                <ReportTable report={report} />
                <ActionButton startIcon={<IconTable />} variant="outlined" onClick={exportStockReport}>
                  Excel'e aktar
                </ActionButton>
              </>
            ) : (
              <IconNoticeRow icon={IconInsights} message="Bu raporda gösterilecek kayıt yok." />
            ))}
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
