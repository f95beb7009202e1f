import type { Content, TDocumentDefinitions } from 'pdfmake/interfaces';
import { loadPdfTheme } from '#/reports/pdf/loadPdfTheme';

export interface PageContext {
  /** From 1. */
  page: number;
  pageCount: number;
}

/** A strip that stands on every page; it isn't printed at all when it needs more than its height. */
interface Strip {
  height: number;
  content: (context: PageContext) => Content;
}

export interface PdfPages {
  /** Left, top, right, bottom, in points. Headers and footer stand inside of them. */
  margins: [left: number, top: number, right: number, bottom: number];
  /** Heads the first page. */
  letterhead?: Content;
  /** Heads the pages after the first. */
  runningHeader?: Strip;
  footer?: Strip;
  body: Content[];
}

export interface PdfDocument {
  title: string;
  author: string;
  /** Of texts that name no size of their own. */
  fontSize?: number;
  /** Each on pages of its own. */
  sections: PdfPages[];
}

/** Sets a document on A4 pages. The writer and its fonts are fetched with the first one. */
export async function writePdf(document: PdfDocument): Promise<Uint8Array<ArrayBuffer>> {
  const [{ regular, bold }, pdfMake] = await Promise.all([loadPdfTheme(), loadWriter()]);
  pdfMake.setFonts({ Roboto: { normal: regular, bold } });
  return new Uint8Array(await pdfMake.createPdf(definitionOf(document)).getBuffer());
}

async function loadWriter(): Promise<typeof import('pdfmake/build/pdfmake')> {
  const loaded = await import('pdfmake/build/pdfmake');
  return (loaded as unknown as { default: typeof loaded }).default;
}

const definitionOf = ({ title, author, fontSize = 10, sections }: PdfDocument): TDocumentDefinitions => ({
  pageSize: 'A4',
  info: { title, author, creator: 'Ortafel', producer: 'Ortafel' },
  language: 'tr',
  defaultStyle: { font: 'Roboto', fontSize },
  content: sections.map(sectionOf),
});

function sectionOf({ margins, letterhead, runningHeader, footer, body }: PdfPages): Content {
  const [left, top, right, bottom] = margins;
  const headerHeight = runningHeader?.height ?? 0;
  let firstPage = 0;
  return {
    pageMargins: [left, top + headerHeight, right, bottom + (footer?.height ?? 0)],
    header: (page, pageCount) => {
      firstPage ||= page;
      if (!runningHeader || page === firstPage) return null;
      return { margin: [left, top, right, 0], stack: [runningHeader.content({ page, pageCount })] };
    },
    footer: (page, pageCount) =>
      footer && { margin: [left, 0, right, 0], stack: [footer.content({ page, pageCount })] },
    // The first page has no running header: its letterhead starts where that would stand.
    section: [{ margin: [0, -headerHeight, 0, 0], stack: letterhead ? [letterhead] : [] }, ...body],
  };
}
