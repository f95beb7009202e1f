import {
  getDocument,
  type PDFDocumentProxy,
  PDFWorker,
  RenderingCancelledException,
  type RenderTask,
} from 'pdfjs-dist/legacy/build/pdf.mjs';
import Worker from 'pdfjs-dist/legacy/build/pdf.worker.mjs?worker';

export interface PdfPage {
  /** Width by height. */
  ratio: number;
  /** So many pixels wide. */
  draw(canvas: HTMLCanvasElement, width: number): Promise<void>;
}

export interface PdfPages {
  pages: PdfPage[];
  close(): void;
}

/** The pages of a PDF as pictures, each drawn when it is wanted: a long document would fill a phone's memory. */
export async function openPdfPages(bytes: Uint8Array): Promise<PdfPages> {
  const port = new Worker();
  // Where its file doesn't come, the package would wait for ever.
  const missing = new Promise<never>((_, fail) => {
    port.addEventListener('error', () => fail(new Error('No worker for PDFs')));
  });
  const worker = PDFWorker.create({ port });
  // It takes the bytes away from whoever gives them.
  const loading = getDocument({ data: bytes.slice(), worker });
  const close = () => void loading.destroy().finally(() => port.terminate());
  try {
    const pdf = await Promise.race([loading.promise, missing]);
    return { pages: await readPages(pdf, () => loading.destroyed), close };
  } catch (error) {
    close();
    throw error;
  }
}

const readPages = (pdf: PDFDocumentProxy, isClosed: () => boolean) =>
  Promise.all(
    Array.from({ length: pdf.numPages }, async (_, index): Promise<PdfPage> => {
      const page = await pdf.getPage(index + 1);
      const size = page.getViewport({ scale: 1 });
      let drawing: RenderTask | undefined;
      return {
        ratio: size.width / size.height,
        async draw(canvas, width) {
          // Left and seen again while it was being drawn: a canvas takes one drawing at a time.
          drawing?.cancel();
          // The document was replaced while it still stood there.
          if (isClosed()) return;
          const viewport = page.getViewport({ scale: width / size.width });
          canvas.width = viewport.width;
          canvas.height = viewport.height;
          clearToWhite(canvas);
          drawing = page.render({ canvas, viewport });
          await drawing.promise.catch((error) => {
            if (!isClosed() && !(error instanceof RenderingCancelledException)) throw error;
          });
        },
      };
    }),
  );

/** Paper is white before anything stands on it; the writer's opaque canvas would be black. */
function clearToWhite(canvas: HTMLCanvasElement) {
  const paper = canvas.getContext('2d', { alpha: false })!;
  paper.save();
  paper.fillStyle = '#fff';
  paper.fillRect(0, 0, canvas.width, canvas.height);
  paper.restore();
}
