import Button from '@mui/material/Button';
import { useBusiness, useRights } from '#/account/appState';
import { IconAction } from '#/kit/controls/IconAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { useWhenChosenInMenu } from '#/kit/pages/chosenInMenu';
import { pushScreen } from '#/kit/pages/pageStack';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import { monthKey } from '#/kit/text/dates';
import { monthPeriodOf, nextPeriod } from '#/kit/text/periods';
import { useShownTime } from '#/kit/useShownTime';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { PeriodSwitcher } from '#/kit/views/PeriodSwitcher';
import { businessDisplayName, type UserRecord } from '#/model/user';
import { buildProfitReportPdf } from '#/reports/month/buildProfitReportPdf';
import type { ProfitReportFigures } from '#/reports/month/computeProfitFigures';
import { MonthlyReport } from '#/reports/month/MonthlyReport';
import { useMonthlyReport } from '#/reports/month/useMonthlyReport';
import { accountantWorkbookPage } from '#/reports/pages';
import IconCloudOff from '~icons/ic/outline-cloud-off';
import IconPdf from '~icons/ic/outline-picture-as-pdf';
import IconTable from '~icons/ic/outline-table-view';
import IconRefresh from '~icons/ic/round-refresh';

const openProfitReportPdf = (business: UserRecord, figures: ProfitReportFigures) =>
  pushScreen(pdfPreviewPage, {
    title: `Rapor · ${figures.label}`,
    fileName: `ortafel-rapor-${monthKey(figures.start)}.pdf`,
    build: () => buildProfitReportPdf(business, figures, new Date()),
    message: `${businessDisplayName(business)} · ${figures.label} raporu ektedir.`,
  });

/** "Rapor": what a month earned, and what money came and went. */
export function ProfitReportPage() {
  const business = useBusiness();
  const rights = useRights();
  const [period, setPeriod] = useShownTime(monthPeriodOf);
  useWhenChosenInMenu('rapor', () => setPeriod(monthPeriodOf(new Date())));
  const { report, hasFailed, retry } = useMonthlyReport(period);

  function shareAsPdf() {
    if (report) return openProfitReportPdf(business, report.figures);
    showSnackMessage('Rapor hazırlanıyor; biraz sonra yeniden dene.');
  }

  /** A month that isn't over yet is no month for the accountant: he gets the last whole one. */
  function openAccountantWorkbookForPeriod() {
    const isOver = nextPeriod(period, new Date()) !== undefined;
    return pushScreen(accountantWorkbookPage, isOver ? { month: period.start } : {});
  }

  return (
    <>
      <TopBar
        title="Rapor"
        actions={
          <>
            <IconAction label="PDF olarak paylaş" icon={IconPdf} onClick={shareAsPdf} />
            {rights.usesCashDesk && (
              <IconAction
                label="Mali müşavir dökümü (Excel)"
                icon={IconTable}
                onClick={openAccountantWorkbookForPeriod}
              />
            )}
          </>
        }
      />
      <PageWidthBox>
        <PageColumn>
          {/* Also above the notice: the phone may have another month. */}
          <PeriodSwitcher period={period} onChange={setPeriod} />
          {hasFailed ? (
            <EmptyState
              icon={IconCloudOff}
              message="Rapor açılamadı. İnternet bağlantını kontrol edip yeniden dene."
              action={
                <Button variant="contained" startIcon={<IconRefresh />} onClick={retry}>
                  Yenile
                </Button>
              }
            />
          ) : report ? (
            <MonthlyReport {...report} />
          ) : (
            <LoadingView />
          )}
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
