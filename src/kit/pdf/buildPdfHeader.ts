import type { Content } from 'pdfmake/interfaces';
import { pdfBusinessLogo } from '#/kit/pdf/pdfBusinessLogo';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { pdfRule } from '#/kit/pdf/pdfRule';
import { pdfCompanyDocumentsLine, pdfTaxLine } from '#/kit/pdf/pdfTexts';
import { formatPhoneTr } from '#/kit/text/phones';
import { toUpperTr } from '#/kit/text/turkish';
import { serviceTypeLabel } from '#/model/serviceFormTexts';
import { businessDisplayName, type UserRecord } from '#/model/user';

interface HeaderOptions {
  /** What kind of service it is, and with which certificates. */
  showServiceLine?: boolean;
  logoSize?: number;
}

/** The letterhead: who writes, what it is, and the document's own lines (number, date) on the right. */
export function buildPdfHeader(
  business: UserRecord,
  title: string,
  trailing: Content[],
  { showServiceLine = true, logoSize = 48 }: HeaderOptions = {},
): Content {
  const sender: Content[] = [
    { text: businessDisplayName(business), bold: true, fontSize: 15 },
    ...serviceAndPhone(business, showServiceLine),
    ...(showServiceLine ? pdfCompanyDocumentsLine(business) : []),
    ...(business.firmaAdres ? [{ text: business.firmaAdres, color: pdfColors.grey }] : []),
    ...pdfTaxLine(business),
  ];
  const documentName = { text: toUpperTr(title), bold: true, fontSize: 13, color: pdfColors.gold };
  return {
    stack: [
      {
        columns: [
          pdfBusinessLogo(business, logoSize),
          { width: '*', stack: sender },
          {
            width: 'auto',
            alignment: 'right',
            noWrap: true,
            stack: [documentName, { stack: trailing, margin: [0, 3, 0, 0] }],
          },
        ],
        columnGap: 12,
        margin: [0, 0, 0, 8],
      },
      pdfRule(1.5, pdfColors.gold),
    ],
  };
}

function serviceAndPhone(business: UserRecord, showServiceLine: boolean): Content[] {
  const service = showServiceLine ? serviceTypeLabel(business) : '';
  const phone = formatPhoneTr(business.firmaTel);
  if (!service && !phone) return [];
  return [
    {
      text: [
        { text: service, color: pdfColors.gold },
        { text: service && phone ? ' · ' : '', color: pdfColors.grey },
        phone,
      ],
    },
  ];
}
