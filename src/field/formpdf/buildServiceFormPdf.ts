import type { Content } from 'pdfmake/interfaces';
import { buildServiceFormBody } from '#/field/formpdf/buildServiceFormBody';
import { cancellationStampText, type FormCustomer, formNumberText } from '#/field/formpdf/serviceFormTexts';
import { buildPdfHeader } from '#/kit/pdf/buildPdfHeader';
import { pdfBorderedBoxes } from '#/kit/pdf/pdfBoxes';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { LabeledValueText } from '#/kit/pdf/pdfTexts';
import { type PageContext, writePdf } from '#/kit/pdf/writePdf';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import type { CustomerRecord } from '#/model/customer';
import type { CustomerDeviceRecord } from '#/model/device';
import type { JobRecord } from '#/model/job';
import type { JobPhoto } from '#/model/jobPhoto';
import type { SavedSignature } from '#/model/savedSignature';
import { serviceFormTitle } from '#/model/serviceFormTexts';
import { businessDisplayName, type UserRecord } from '#/model/user';

export interface FormPhoto {
  bytes: Uint8Array<ArrayBuffer>;
  tur: JobPhoto['tur'];
}
export type FormSignature = Omit<SavedSignature, 'id'>;

export interface ServiceForm {
  job: JobRecord;
  formNo: number;
  business: UserRecord;
  customer: CustomerRecord | undefined;
  /** For a customer whose own record isn't known. */
  customerOnRecord: FormCustomer;
  device?: CustomerDeviceRecord | undefined;
  photos?: readonly FormPhoto[];
  /** Work that counts as maintenance in this trade, beside what calls itself so. */
  maintenanceKinds?: readonly string[];
  /** What was done and used, but not what it costs. */
  withoutPrices?: boolean;
  /** On which the work was done: with its checklist, and the customer's signature while the job has none. */
  visit?: AppointmentRecord | null | undefined;
  /** Of the one who answers for the work. */
  staffSignature?: FormSignature | null | undefined;
  /** Where anybody can check that the form is genuine. */
  verificationLink?: string | undefined;
}

/** What the customer keeps of a job: the work, its price and warranty, and who signed for it. */
export function buildServiceFormPdf(form: ServiceForm): Promise<Uint8Array<ArrayBuffer>> {
  const { job, formNo, business } = form;
  return writePdf({
    title: `${serviceFormTitle(business)} ${formNo}`,
    author: businessDisplayName(business),
    fontSize: 9.5,
    ...(job.iptal && {
      watermark: {
        text: 'İPTAL EDİLDİ',
        bold: true,
        fontSize: 72,
        color: pdfColors.cancelled,
        opacity: 0.14,
        angle: -34,
      },
    }),
    sections: [
      {
        margins: [36, 30, 36, 26],
        header: { content: (context) => header(form, context) },
        footer: { content: () => footer(form) },
        body: buildServiceFormBody(form),
      },
    ],
  });
}

function header({ job, formNo, business }: ServiceForm, { page, pageCount }: PageContext): Content {
  const stamp = cancellationStampText(job, business);
  return {
    stack: [
      buildPdfHeader(
        business,
        serviceFormTitle(business),
        [
          LabeledValueText('Form no', formNumberText(formNo)),
          `Tarih: ${formatDateDdMmYyyy(job.tarih)}`,
          { text: `Sayfa ${page}/${pageCount}`, color: pdfColors.grey },
        ],
        { logoSize: 44 },
      ),
      ...(stamp ? [cancellationBox(stamp)] : []),
    ],
    margin: [0, 0, 0, 12],
  };
}

const cancellationBox = (stamp: string): Content => ({
  stack: [
    pdfBorderedBoxes([[{ text: stamp, bold: true, fontSize: 10.5, color: pdfColors.cancelled }]], {
      color: pdfColors.cancelled,
      fill: pdfColors.cancelledTint,
    }),
  ],
  margin: [0, 8, 0, 0],
});

function footer({ business, customer, withoutPrices, verificationLink }: ServiceForm): Content {
  const small = (text: string): Content => ({ text, fontSize: 7.5, color: pdfColors.grey });
  const compared = withoutPrices ? 'form no, tarih ve imza zamanı' : 'form no, tarih, tutar ve imza zamanı';
  const complaints = customer?.isletme ? '' : ' Şikâyetler için tüketici hakem heyetine başvurabilirsiniz.';
  const texts: Content[] = [
    ...(verificationLink
      ? [
          { text: 'Belgeyi doğrulayın', bold: true },
          {
            text: `QR'ı okutun: ${compared} servisin kaydıyla karşılaştırılır.`,
            fontSize: 8,
            color: pdfColors.grey,
          },
        ]
      : []),
    ...(business.formYonetmelikGoster
      ? [small(`Satış Sonrası Hizmetler Yönetmeliği md. 11 uyarınca düzenlenmiştir.${complaints}`)]
      : []),
    small('Bu belge fatura yerine geçmez.'),
  ];
  return {
    stack: [
      pdfRule(0.8, pdfColors.rule),
      {
        columns: [
          ...(verificationLink ? [qrCode(verificationLink)] : []),
          { width: '*', stack: texts, verticalAlignment: 'bottom' },
        ],
        columnGap: 10,
        margin: [0, 8, 0, 0],
      },
    ],
    margin: [0, 10, 0, 0],
  };
}

/** A dot of the code is a whole number of points: two of them, for every address of usual length. */
const qrCode = (link: string): Content & { width: 'auto' } => ({
  width: 'auto',
  qr: link,
  eccLevel: 'L',
  fit: 66,
  verticalAlignment: 'bottom',
});
