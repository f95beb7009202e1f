import type { Content } from 'pdfmake/interfaces';
import { deviceSummary } from '#/field/workshop/intakeTexts';
import { buildPdfHeader } from '#/kit/pdf/buildPdfHeader';
import { decodeStoredImage } from '#/kit/pdf/decodeStoredImage';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { pdfSignatureBoxes } from '#/kit/pdf/pdfSignatureBox';
import { buildPdfPageNumber, LabeledValueText, pdfCaption } from '#/kit/pdf/pdfTexts';
import { writePdf } from '#/kit/pdf/writePdf';
import { formatDateTime } from '#/kit/text/dates';
import { formatPhoneTr } from '#/kit/text/phones';
import { businessDisplayName, type UserRecord } from '#/model/user';
import { type WorkshopIntake, workshopReceiptNumber } from '#/model/workshopIntake';

/** "Cihaz teslim belgesi": given when the device comes in, and again, with what was signed, when it goes back. */
export function buildDeliveryDocumentPdf(
  intake: WorkshopIntake,
  business: UserRecord,
): Promise<Uint8Array<ArrayBuffer>> {
  const number = workshopReceiptNumber(intake);
  return writePdf({
    title: `Cihaz teslim belgesi ${number}`,
    author: businessDisplayName(business),
    sections: [
      {
        margins: [40, 36, 40, 32],
        letterhead: buildPdfHeader(
          business,
          'Cihaz teslim belgesi',
          [LabeledValueText('No', number), `Tarih: ${formatDateTime(intake.tarih)}`],
          { logoSize: 56 },
        ),
        body: [...takenIn(intake), ...(intake.durum === 'iade' ? givenBack(intake) : [])],
        footer: {
          content: (context) => ({
            columns: [
              {
                width: '*',
                text: 'Bu belge Satış Sonrası Hizmetler Yönetmeliği md. 11 uyarınca düzenlenmiştir; elektronik ortamda iletilmesi halinde imza aranmaz.',
                fontSize: 8,
                color: pdfColors.grey,
              },
              { width: 'auto', stack: [buildPdfPageNumber(context)] },
            ],
            columnGap: 12,
            margin: [0, 10, 0, 0],
          }),
        },
      },
    ],
  });
}

const above = (space: number, content: Content): Content => ({
  stack: [content],
  margin: [0, space, 0, 0],
});

function takenIn(intake: WorkshopIntake): Content[] {
  const { musteriAd, musteriTel, seriNo, sikayet, aksesuar, teslimEden, teslimAlan } = intake;
  const optional = (label: string, value: string) => (value.trim() ? [row(label, value)] : []);
  return [
    above(14, {
      stack: [
        row('Müşteri', musteriAd),
        ...optional('Telefon', formatPhoneTr(musteriTel)),
        row('Cihaz', deviceSummary(intake)),
        ...optional('Seri no', seriNo),
        row('Şikâyet ve talep', sikayet),
        ...optional('Birlikte teslim alınan', aksesuar),
      ],
    }),
    above(
      18,
      'Yukarıda bilgileri yazılı cihaz onarım için servisimizce teslim alınmıştır. Cihazı geri alırken bu belgeyi gösteriniz.',
    ),
    above(
      22,
      pdfSignatureBoxes(
        { heading: 'Teslim eden (müşteri)', name: teslimEden || musteriAd },
        { heading: 'Teslim alan (servis)', name: teslimAlan },
      ),
    ),
  ];
}

const row = (label: string, value: string): Content => ({
  columns: [
    { width: 150, text: label, color: pdfColors.grey },
    { width: '*', text: value.trim() || '-' },
  ],
  margin: [0, 3, 0, 3],
});

/** One block: a signature on a page of its own would confirm nothing. */
function givenBack(intake: WorkshopIntake): Content[] {
  const { iadeAlan, iadeEden, iadeImza, iadeTarihi, teslimEden, musteriAd } = intake;
  const returned = iadeTarihi ? formatDateTime(iadeTarihi) : '';
  const signature = decodeStoredImage(iadeImza);
  return [
    {
      unbreakable: true,
      stack: [
        pdfRule(0.8, pdfColors.rule),
        above(10, pdfCaption('Geri teslim')),
        above(
          4,
          `Yukarıda bilgileri yazılı cihaz ${returned && `${returned} tarihinde `}müşteriye geri teslim edilmiştir.`,
        ),
        above(
          14,
          pdfSignatureBoxes(
            {
              heading: 'Teslim alan (müşteri)',
              name: iadeAlan || teslimEden || musteriAd,
              signature,
              label: signature && returned ? `İmza · ${returned}` : 'İmza',
            },
            { heading: 'Teslim eden (servis)', name: iadeEden },
          ),
        ),
      ],
      margin: [0, 22, 0, 0],
    },
  ];
}
