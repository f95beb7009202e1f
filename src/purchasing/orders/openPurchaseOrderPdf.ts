import { pushScreen } from '#/kit/pages/pageStack';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import { buildPurchaseOrderPdf, type PurchaseOrder } from '#/purchasing/orders/buildPurchaseOrderPdf';

/** The order as paper, to look at and to send to the wholesaler. */
export function openPurchaseOrderPdf(order: PurchaseOrder): Promise<void> {
  const { siparisNo } = order.purchase;
  return pushScreen(pdfPreviewPage, {
    title: `Sipariş ${siparisNo}`,
    fileName: `siparis-${siparisNo}.pdf`,
    build: () => buildPurchaseOrderPdf(order),
    message: `Merhaba, ${siparisNo} numaralı siparişimiz ektedir.`,
  });
}
