import type { Content, TDocumentDefinitions, Watermark } from 'pdfmake/interfaces';
import { loadPdfTheme } from '#/kit/pdf/loadPdfTheme';
import { withoutEmoji } from '#/kit/pdf/withoutEmoji';

export interface PageContext {
  /** From 1. */
  page: number;
  pageCount: number;
}

/** Stands on page after page. */
interface Strip {
  /** When it is known; it isn't printed at all when it needs more. Else the strip gets what it needs. */
  height?: number;
  content: (context: PageContext) => Content;
}

export interface PdfPages {
  /** Left, top, right, bottom, in points. Headers and footer stand inside of them. */
  margins: [left: number, top: number, right: number, bottom: number];
  /** Heads every page. */
  header?: Strip;
  /** Heads the first page … */
  letterhead?: Content;
  /** … and this the pages after it. */
  runningHeader?: Strip;
  footer?: Strip;
  body: Content[];
}

interface PdfDocument {
  title: string;
  author: string;
  /** Of texts that name no size of their own. */
  fontSize?: number;
  /** Across every page. */
  watermark?: Watermark;
  /** Each on pages of its own. */
  sections: PdfPages[];
}

/** Sets a document on A4 pages. The writer and its fonts are fetched with the first one. */
export async function writePdf(written: PdfDocument): Promise<Uint8Array<ArrayBuffer>> {
  const document = withoutEmoji(written);
  const [{ regular, bold }, pdfMake] = await Promise.all([loadPdfTheme(), loadWriter()]);
  pdfMake.setFonts({ Roboto: { normal: regular, bold } });
  const sections = await Promise.all(document.sections.map((pages) => withHeights(pages, document, pdfMake)));
  return new Uint8Array(await pdfMake.createPdf(definitionOf({ ...document, sections })).getBuffer());
}

type Writer = typeof import('pdfmake/build/pdfmake');

async function loadWriter(): Promise<Writer> {
  const loaded = await import('pdfmake/build/pdfmake');
  return (loaded as unknown as { default: typeof loaded }).default;
}

type MeasuredStrip = Strip & { height: number };
type MeasuredPages = PdfPages & Record<'header' | 'runningHeader' | 'footer', MeasuredStrip | undefined>;

async function withHeights(pages: PdfPages, document: PdfDocument, writer: Writer): Promise<MeasuredPages> {
  const measured = async (strip: Strip | undefined) =>
    strip && { ...strip, height: strip.height ?? (await heightOf(strip, pages, document, writer)) };
  const { header, runningHeader, footer } = pages;
  return {
    ...pages,
    header: await measured(header),
    runningHeader: await measured(runningHeader),
    footer: await measured(footer),
  };
}

/** Sets the strip alone on a page, to see where the next line would begin. */
async function heightOf(strip: Strip, { margins }: PdfPages, document: PdfDocument, writer: Writer) {
  const [left, , right] = margins;
  let height = 0;
  const page: TDocumentDefinitions = {
    ...lookOf(document),
    pageMargins: [left, 0, right, 0],
    content: [strip.content({ page: 1, pageCount: 1 }), { text: '.', id: 'end' }],
    pageBreakBefore({ id, startPosition }) {
      if (id === 'end') height = startPosition.top;
      return false;
    },
  };
  await writer.createPdf(page).getBuffer();
  return Math.ceil(height);
}

const lookOf = ({ fontSize = 10 }: Pick<PdfDocument, 'fontSize'>) => ({
  pageSize: 'A4' as const,
  defaultStyle: { font: 'Roboto', fontSize },
});

const definitionOf = (document: PdfDocument & { sections: MeasuredPages[] }): TDocumentDefinitions => ({
  ...lookOf(document),
  info: { title: document.title, author: document.author, creator: 'Ortafel', producer: 'Ortafel' },
  language: 'tr',
  watermark: document.watermark,
  content: document.sections.map(sectionOf),
});

function sectionOf({
  margins,
  header,
  letterhead,
  runningHeader = header,
  footer,
  body,
}: MeasuredPages): Content {
  const [left, top, right, bottom] = margins;
  const headerHeight = runningHeader?.height ?? 0;
  let firstPage = 0;
  return {
    pageMargins: [left, top + headerHeight, right, bottom + (footer?.height ?? 0)],
    header: (page, pageCount) => {
      firstPage ||= page;
      const strip = page === firstPage ? header : runningHeader;
      return strip ? { margin: [left, top, right, 0], stack: [strip.content({ page, pageCount })] } : null;
    },
    footer: (page, pageCount) =>
      footer && { margin: [left, 0, right, 0], stack: [footer.content({ page, pageCount })] },
    // Without a header of its own, the first page begins where the running header would stand.
    section: [
      { margin: [0, header ? 0 : -headerHeight, 0, 0], stack: letterhead ? [letterhead] : [] },
      ...body,
    ],
  };
}
