import { buildDeliveryDocumentPdf } from '#/field/workshop/buildDeliveryDocumentPdf';
import { yourDevice } from '#/field/workshop/intakeTexts';
import type { PdfPreviewPageProps } from '#/kit/pdf/PdfPreviewPage';
import type { UserRecord } from '#/model/user';
import {
  intakeNumberOrWaiting,
  intakeNumberPendingNotice,
  type WorkshopIntake,
  workshopReceiptNumber,
} from '#/model/workshopIntake';

/** What the customer holds in his hand until he has his device back, ready for `pdfPreviewPage`. */
export function deliverySlip(intake: WorkshopIntake, business: UserRecord): PdfPreviewPageProps {
  const number = workshopReceiptNumber(intake);
  const done = intake.durum === 'iade' ? 'teslim ettik' : 'onarım için teslim aldık';
  const notice = intakeNumberPendingNotice(intake, business.isletme);
  return {
    title: `Teslim belgesi ${intakeNumberOrWaiting(intake, business.isletme)}`,
    fileName: `teslim-${number}.pdf`,
    build: () => buildDeliveryDocumentPdf(intake, business),
    message: `Merhaba, ${yourDevice(intake)}ı ${done}. Teslim belgeniz ektedir (${number}).`,
    ...(notice && { notice }),
  };
}
