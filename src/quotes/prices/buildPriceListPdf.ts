import { writePdf } from '#/kit/pdf/writePdf';
import { businessDisplayName, type ServicePriceEntry, type UserRecord } from '#/model/user';
import { type PriceListDensity, priceListBody, priceListFooter } from '#/quotes/prices/priceListPdfParts';

export interface PrintedPriceList {
  /** Where the list is always up to date. */
  link: string;
  business: UserRecord;
  entries: readonly ServicePriceEntry[];
  /** The day of the last change. */
  validFrom: Date | null;
}

const densities: readonly PriceListDensity[] = [
  { padding: 9, fontSize: 14 },
  { padding: 5, fontSize: 12.5 },
  { padding: 2.5, fontSize: 11 },
];
/** More can't stand on one page, so they needn't stand close. */
const mostOnOnePage = 25;

function firstDensity(rows: number): number {
  if (rows <= 13) return 0;
  return rows <= 18 || rows > mostOnOnePage ? 1 : 2;
}

/** The sheet for the shop's wall: as large as it fits on one page, and readable when it doesn't. */
export async function buildPriceListPdf(list: PrintedPriceList): Promise<Uint8Array<ArrayBuffer>> {
  const entries = list.entries.filter(({ ad, fiyat }) => ad.trim() && fiyat > 0);
  const canShrink = entries.length <= mostOnOnePage;
  for (let level = firstDensity(entries.length); ; level++) {
    const { pdf, pageCount } = await buildPriceListDocument({ ...list, entries }, densities[level]!);
    if (pageCount < 2 || !canShrink || level === densities.length - 1) return pdf;
  }
}

async function buildPriceListDocument(list: PrintedPriceList, density: PriceListDensity) {
  const name = businessDisplayName(list.business);
  let pageCount = 0;
  const pdf = await writePdf({
    title: 'Fiyat listesi',
    author: name,
    fontSize: 11,
    sections: [
      {
        margins: [44, 40, 44, 30],
        runningHeader: {
          content: () => ({
            text: `${name} · Hizmet fiyat listesi`,
            bold: true,
            fontSize: 10,
            margin: [0, 0, 0, 8],
          }),
        },
        body: priceListBody(list, density),
        footer: {
          content: (context) => {
            pageCount = context.pageCount;
            return priceListFooter(list.link, context);
          },
        },
      },
    ],
  });
  return { pdf, pageCount };
}
