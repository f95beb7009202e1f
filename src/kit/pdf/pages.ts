import { page } from '#/kit/pages/page';
import type { PdfPreviewPageProps } from '#/kit/pdf/PdfPreviewPage';

export const pdfPreviewPage = page<PdfPreviewPageProps>(() =>
  import('#/kit/pdf/PdfPreviewPage').then((module) => module.PdfPreviewPage),
);
