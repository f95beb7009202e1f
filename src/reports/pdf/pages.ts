import { page } from '#/kit/pages/page';
import type { PdfPreviewPageProps } from '#/reports/pdf/PdfPreviewPage';

export const pdfPreviewPage = page<PdfPreviewPageProps>(() =>
  import('#/reports/pdf/PdfPreviewPage').then((module) => module.PdfPreviewPage),
);
