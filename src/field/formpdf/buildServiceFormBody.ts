/*
 * Turns the data of a service form into the pdfmake blocks between its header and footer, in the
 * order the customer reads them: customer and device, the work, checklist, goods, photos, terms
 * and signatures. Each helper picks what it needs from the form, and a section that may be absent
 * comes back as an empty list, so it can simply be spread into the body. What appears depends on
 * the form: without prices or on a cancelled job there is no warranty, and the business's own
 * settings decide on the legal texts.
 */
import type { Content } from 'pdfmake/interfaces';
import type { ServiceForm } from '#/field/formpdf/buildServiceFormPdf';
import { serviceFormGoods } from '#/field/formpdf/serviceFormGoods';
import { serviceFormPhotos } from '#/field/formpdf/serviceFormPhotos';
import { serviceFormCustomerName } from '#/field/formpdf/serviceFormTexts';
import { decodeStoredImage } from '#/kit/pdf/decodeStoredImage';
import { pdfBorderedBoxes } from '#/kit/pdf/pdfBoxes';
import { pdfCaptioned } from '#/kit/pdf/pdfCaptioned';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfSignatureBoxes } from '#/kit/pdf/pdfSignatureBox';
import { pdfCaption } from '#/kit/pdf/pdfTexts';
import { addMonths } from '#/kit/text/calendar';
import { formatDateDdMmYyyy, formatTimeHm } from '#/kit/text/dates';
import { formatMonthsPeriod } from '#/kit/text/durations';
import { formatPhoneTr } from '#/kit/text/phones';
import { isNotBlank, joinNonBlankWithDot, matchesAnyKeyword, tidyCommaList } from '#/kit/text/phrases';
import { checklistAnswerText } from '#/model/checklist';
import { deviceLine } from '#/model/device';
import { jobWorkSummary, warrantyEndDate } from '#/model/job';
import { takenOverBy } from '#/model/jobOfVisit';
import { printedAuthor } from '#/model/rights';
import { serviceFormTerms, serviceFormThanksText } from '#/model/serviceFormTexts';
import { businessDisplayName } from '#/model/user';

export function buildServiceFormBody(form: ServiceForm): Content[] {
  const terms = [...warranty(form), ...legalTexts(form)];
  // The last term is taken out to share one unbreakable block with the signatures, while those
  // before it may stay on an earlier page. With no terms at all, as on a cancelled job of a
  // business that shows no legal texts, it is undefined and an empty list takes its place.
  const lastTerms = terms.pop();
  return [
    pdfBorderedBoxes([customerLines(form), deviceLines(form)]),
    captioned('Arıza ve yapılan işlem', workLines(form), 12),
    ...checklist(form),
    { stack: [serviceFormGoods(form)], margin: [0, 12, 0, 0] },
    ...serviceFormPhotos(form.photos ?? []),
    ...terms,
    // Signatures don't stand alone on the last page.
    { unbreakable: true, stack: [lastTerms ?? [], signatures(form)] },
  ];
}

/**
 * Moves to the next page as a whole when it doesn't fit, so that a caption isn't parted from its
 * lines.
 */
const captioned = (caption: string, lines: Content[], space = 10): Content => ({
  unbreakable: true,
  ...pdfCaptioned(caption, lines, space),
});

const small = (text: string): Content => ({ text, fontSize: 8, color: pdfColors.grey });

const boxTitle = (caption: string, title: string): Content[] => [
  pdfCaption(caption),
  { text: title, bold: true, fontSize: 11, margin: [0, 3, 0, 0] },
];

function customerLines({ customer, customerOnRecord }: ServiceForm): Content[] {
  const name = serviceFormCustomerName(customer, customerOnRecord);
  // Address and phone come from one source: when the customer has a record of his own, a blank
  // field in it isn't filled from customerOnRecord.
  const { adres, tel } = customer ?? customerOnRecord;
  const phone = formatPhoneTr(tel);
  // Where the name is itself the formatted phone number, the number isn't repeated below it.
  return [...boxTitle('Müşteri', name), ...[adres.trim(), phone === name ? '' : phone].filter(isNotBlank)];
}

function deviceLines({ job, device, business }: ServiceForm): Content[] {
  const model = device?.model.trim();
  const serialNumber = device?.seriNo.trim();
  const place = device?.konum.trim();
  const technician = printedAuthor(job.yapan, business);
  // Without a device record the title typed on the job stands in, and a dash when that is empty
  // too. The lines below it drop out one by one when blank, so a device with only a serial number
  // gets just "Seri no B1".
  return [
    ...boxTitle('Cihaz', device ? deviceLine(device) : job.cihazBaslik || '-'),
    ...[
      joinNonBlankWithDot([model ? `Model ${model}` : '', serialNumber ? `Seri no ${serialNumber}` : '']),
      place ? `Yeri: ${place}` : '',
      technician ? `Teknisyen: ${technician}` : '',
    ].filter(isNotBlank),
  ];
}

function workLines({ job }: ServiceForm): Content[] {
  const line = (label: string, value: string): Content => ({
    text: [{ text: `${label}: `, bold: true }, value],
    margin: [0, 0, 0, 2],
  });
  const fault = job.ariza.trim();
  // A job with cari set prints no note, even if one was written.
  const note = job.cari ? '' : job.not.trim();
  // The work line is printed even when there is neither a fault nor a note; those two need some
  // text after trimming.
  return [
    ...(fault ? [line('Arıza / şikâyet', fault)] : []),
    line('Yapılan işlem', tidyCommaList(jobWorkSummary(job))),
    ...(note ? [line('Not', note)] : []),
  ];
}

function checklist({ visit }: ServiceForm): Content[] {
  const answers = visit?.kontrolSonuclari ?? [];
  if (answers.length === 0) return [];
  // A note may be a whole paragraph: it leaves the questions their half.
  const isLong = answers.some((answer) => checklistAnswerText(answer).length > 40);
  // One row for each answer, question on the left and answer in bold on the right. The row count
  // also sets where the rules are drawn below.
  const rows = answers.map((answer) => [
    { text: answer.baslik, margin: [0, 3] },
    { text: checklistAnswerText(answer), bold: true, alignment: 'right', margin: [0, 3] },
  ]) as Content[][];
  return [
    {
      stack: [
        pdfCaption(visit?.kontrolListesi?.ad.trim() || 'Kontrol listesi'),
        {
          table: { widths: ['*', isLong ? '50%' : 'auto'], dontBreakRows: true, body: rows },
          layout: {
            hLineWidth: (line) => (line > 0 && line < rows.length ? 0.6 : 0),
            hLineColor: pdfColors.rule,
            vLineWidth: () => 0,
            // Keeps 12 points between question and answer, while the questions stay flush with the
            // caption above.
            paddingLeft: (column) => (column === 0 ? 0 : 12),
            paddingRight: () => 0,
            paddingTop: () => 0,
            paddingBottom: () => 0,
          },
          margin: [0, 3, 0, 0],
        },
      ],
      margin: [0, 10, 0, 0],
    },
  ];
}

/**
 * Returns nothing without prices or for a cancelled job. Otherwise the box is printed even when no
 * warranty was given, and says so, because the next maintenance may still have to be told.
 */
function warranty(form: ServiceForm): Content[] {
  const { job, withoutPrices } = form;
  if (withoutPrices || job.iptal) return [];
  const end = warrantyEndDate(job);
  // For 6 months on a job of 28.12.2026 this names 28.06.2027 as the last day; without an end date
  // the conditions below are left out too.
  const text = end
    ? `${formatMonthsPeriod(job.garantiAy)} garanti (${formatDateDdMmYyyy(end)} tarihine kadar).`
    : 'Bu işe ayrıca garanti verilmedi.';
  const next = nextMaintenance(form);
  const lines: Content[] = [
    { text, bold: true },
    ...(end ? [small(warrantyConditions(form))] : []),
    ...(next
      ? [{ text: `Sonraki bakım: ${formatDateDdMmYyyy(next)}`, margin: [0, 3, 0, 0] } as Content]
      : []),
  ];
  return [captioned('Garanti', [pdfBorderedBoxes([lines])])];
}

function warrantyConditions({ business }: ServiceForm): string {
  const phone = formatPhoneTr(business.firmaTel);
  const giver = [businessDisplayName(business), phone].filter(isNotBlank).join(', ');
  return `Garanti veren: ${giver}. Yapılan işçilik ve değiştirilen parçaları kapsar; kullanım hatası ve başkasının müdahalesi kapsam dışıdır. Bu garanti, yasal haklarınızı ortadan kaldırmaz.`;
}

/**
 * Needs a device with a maintenance period of at least one month, and work on this job that counts
 * as maintenance; a repair alone sets no date. The period runs from the date of the job: 12 months
 * after 28.12.2026 gives 28.12.2027.
 */
function nextMaintenance({ job, device, maintenanceKinds = [] }: ServiceForm): Date | undefined {
  if (!device || device.bakimAy < 1 || !matchesAnyKeyword(job.islemler, maintenanceKinds)) return undefined;
  return addMonths(job.tarih, device.bakimAy);
}

const repairRules =
  'Satış Sonrası Hizmetler Yönetmeliği md. 10 ve 13: Garanti dışında yapılan onarımdan sonra bir yıl içinde aynı arıza tekrarlanırsa, kullanım hatası yoksa ücret alınmaz. Değiştirilen parçalara en az altı ay garanti verilir. Değiştirilen parçalar size gösterilir; garanti dışında isterseniz size verilir.';

/**
 * Each text has its own switch in the business settings. The repair rules come last, so when shown
 * they are the block that stays with the signatures.
 */
const legalTexts = ({ business }: ServiceForm): Content[] => [
  ...(business.formSartlarGoster ? [captioned('Şartlar', [small(serviceFormTerms(business))])] : []),
  ...(business.formYonetmelikGoster ? [captioned('Bilgilendirme', [small(repairRules)], 8)] : []),
];

function signatures({ job, visit, staffSignature, business }: ServiceForm): Content {
  // While the job has no signature, the one given on the visit may be used; beforePrice then makes
  // the label say that the amount was written afterwards.
  const { imza, imzaAd, imzaTarihi, beforePrice } = takenOverBy(job, visit);
  // Stays empty unless there are both a signature and its time, so an unsigned box shows no date.
  const signedAt = imza && imzaTarihi ? `${formatDateDdMmYyyy(imzaTarihi)} ${formatTimeHm(imzaTarihi)}` : '';
  // A blank date leaves just "İmza", with no dot after it.
  const label = (date: string) => joinNonBlankWithDot(['İmza', date]);
  return {
    stack: [
      pdfSignatureBoxes(
        {
          heading: 'Müşteri (teslim aldım)',
          name: imza ? imzaAd : '',
          signature: decodeStoredImage(imza),
          label: beforePrice ? `İmza ${signedAt} · tutar sonra yazıldı` : label(signedAt),
        },
        {
          heading: 'Servis yetkilisi',
          name: printedAuthor(staffSignature?.ad ?? '', business),
          signature: decodeStoredImage(staffSignature?.png ?? null),
          label: label(staffSignature?.tarih ? formatDateDdMmYyyy(staffSignature.tarih) : ''),
        },
      ),
      {
        text: serviceFormThanksText(business),
        alignment: 'center',
        color: pdfColors.gold,
        margin: [0, 12, 0, 0],
      },
    ],
    margin: [0, 16, 0, 0],
  };
}
