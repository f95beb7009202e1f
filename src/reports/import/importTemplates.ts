import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { buildTemplateWorkbook } from '#/kit/xlsx/buildTemplateWorkbook';
import { xlsxMime } from '#/kit/xlsx/workbookPackage';
import { saveFileToDevice } from '#/platform/saveFileToDevice';
import { stockTemplate } from '#/reports/import/stock/stockTemplate';

const customerTemplate = {
  sheetName: 'Müşteriler',
  rows: [['Ad Soyad', 'Telefon', 'Adres', 'Not', 'Açık bakiye']],
  widths: [24, 18, 40, 30, 14],
  textColumns: new Set([1]),
};

/** "Boş şablonu indir", for products and for customers. */
export const shareStockImportTemplate = () => saveTemplate('ortafel-stok-sablonu.xlsx', stockTemplate);
export const shareCustomerImportTemplate = () =>
  saveTemplate('ortafel-musteri-sablonu.xlsx', customerTemplate);

async function saveTemplate(
  fileName: string,
  template: Parameters<typeof buildTemplateWorkbook>[0],
): Promise<void> {
  try {
    const place = await saveFileToDevice(buildTemplateWorkbook(template), fileName, xlsxMime);
    if (place !== null) showSnackMessage('Şablon kaydedildi.');
  } catch (error) {
    console.error('Şablon kaydedilemedi: ', error);
    showSnackMessage('Şablon kaydedilemedi.');
  }
}
