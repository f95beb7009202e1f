import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { buildTemplateWorkbook } from '#/kit/xlsx/buildTemplateWorkbook';
import { xlsxMime } from '#/kit/xlsx/workbookPackage';
import { saveFileToDevice } from '#/platform/saveFileToDevice';

type Template = Parameters<typeof buildTemplateWorkbook>[0];

const stockTemplate: Template = {
  sheetName: 'Stok',
  rows: [
    [
      'Ürün adı',
      'Stok kodu',
      'Barkod',
      'Marka',
      'Model',
      'Kategori',
      'Birim',
      'Miktar',
      'Alış fiyatı',
      'Satış fiyatı',
      'KDV',
      'Uyarı sınırı',
    ],
    [
      'Küresel vana 1/2"',
      'VN-0012',
      '8690000000012',
      'ECA',
      '',
      'Tesisat',
      'adet',
      '25',
      '180',
      '320',
      '20',
      '5',
    ],
  ],
  widths: [30, 14, 16, 14, 14, 16, 10, 10, 12, 12, 8, 12],
  // Codes and bar codes keep their leading zeros.
  textColumns: new Set([1, 2]),
};

const customerTemplate: Template = {
  sheetName: 'Müşteriler',
  rows: [['Ad Soyad', 'Telefon', 'Adres', 'Not', 'Açık bakiye']],
  widths: [24, 18, 40, 30, 14],
  textColumns: new Set([1]),
};

/** "Boş şablonu indir", for products and for customers. */
export const shareStockImportTemplate = () => saveTemplate('ortafel-stok-sablonu.xlsx', stockTemplate);
export const shareCustomerImportTemplate = () =>
  saveTemplate('ortafel-musteri-sablonu.xlsx', customerTemplate);

async function saveTemplate(fileName: string, template: Template): Promise<void> {
  try {
    const place = await saveFileToDevice(buildTemplateWorkbook(template), fileName, xlsxMime);
    if (place !== null) showSnackMessage('Şablon kaydedildi.');
  } catch (error) {
    console.error('Şablon kaydedilemedi: ', error);
    showSnackMessage('Şablon kaydedilemedi.');
  }
}
