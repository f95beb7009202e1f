import { readFile } from 'node:fs/promises';
import { getDocument, type PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { vi } from 'vitest';
// Large: fetched here, it doesn't count in the time of the first test.
import 'pdfmake/build/pdfmake';

// Without a browser nobody serves the fonts of documents.
vi.stubGlobal('fetch', async (path: string) => new Response(await readFile(`.${path}`)));

/** What is printed on every page, line by line; " | " parts texts that stand apart. */
export async function readPages(pdf: Uint8Array): Promise<string[][]> {
  const document = await getDocument({ data: new Uint8Array(pdf), verbosity: 0 }).promise;
  const pages = Array.from({ length: document.numPages }, (_, index) => document.getPage(index + 1));
  return Promise.all((await Promise.all(pages)).map(linesOf));
}

async function linesOf(page: PDFPageProxy): Promise<string[]> {
  const { items } = await page.getTextContent();
  const pieces = items
    .flatMap((item) => ('str' in item && item.str.trim() !== '' ? [item] : []))
    .map(({ str, width, transform: [, , , , x, y] }) => ({ text: str.trim(), x, y, end: x + width }))
    .sort((a, b) => b.y - a.y);

  const lines: (typeof pieces)[] = [];
  for (const piece of pieces) {
    const line = lines.at(-1);
    if (line && line[0]!.y - piece.y < 0.5) line.push(piece);
    else lines.push([piece]);
  }
  return lines.map((line) =>
    line
      .sort((a, b) => a.x - b.x)
      .map(({ text, x }, index) => (index === 0 ? '' : x - line[index - 1]!.end > 8 ? ' | ' : ' ') + text)
      .join(''),
  );
}
