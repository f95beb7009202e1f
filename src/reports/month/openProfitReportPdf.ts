import { pushScreen } from '#/kit/pages/pageStack';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import { monthKey } from '#/kit/text/dates';
import { businessDisplayName, type UserRecord } from '#/model/user';
import { buildProfitReportPdf } from '#/reports/month/buildProfitReportPdf';
import type { ProfitReportFigures } from '#/reports/month/computeProfitFigures';

export const openProfitReportPdf = (business: UserRecord, figures: ProfitReportFigures) =>
  pushScreen(pdfPreviewPage, {
    title: `Rapor · ${figures.label}`,
    fileName: `ortafel-rapor-${monthKey(figures.start)}.pdf`,
    build: () => buildProfitReportPdf(business, figures, new Date()),
    message: `${businessDisplayName(business)} · ${figures.label} raporu ektedir.`,
  });
