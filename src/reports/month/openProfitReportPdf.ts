import { pushScreen } from '#/kit/pages/pageStack';
import { monthKey } from '#/kit/text/dates';
import { businessDisplayName, type UserRecord } from '#/model/user';
import { buildProfitReportPdf } from '#/reports/month/buildProfitReportPdf';
import type { ProfitReportFigures } from '#/reports/month/computeProfitFigures';
import { pdfPreviewPage } from '#/reports/pdf/pages';

export const openProfitReportPdf = (business: UserRecord, figures: ProfitReportFigures) =>
  pushScreen(pdfPreviewPage, {
    title: `Rapor · ${figures.label}`,
    fileName: `ortafel-rapor-${monthKey(figures.start)}.pdf`,
    build: () => buildProfitReportPdf(business, figures, new Date()),
    message: `${businessDisplayName(business)} · ${figures.label} raporu ektedir.`,
  });
