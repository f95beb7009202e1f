import boldUrl from '#/kit/pdf/fonts/Roboto-Bold.ttf?url';
import regularUrl from '#/kit/pdf/fonts/Roboto-Regular.ttf?url';

interface PdfTheme {
  regular: ArrayBuffer;
  bold: ArrayBuffer;
}

let theme: Promise<PdfTheme> | undefined;

/** The fonts of all documents, read once; after a failure the next document tries again. */
export function loadPdfTheme(): Promise<PdfTheme> {
  theme ??= Promise.all([fetchFont(regularUrl), fetchFont(boldUrl)]).then(
    ([regular, bold]) => ({ regular, bold }),
    (error) => {
      theme = undefined;
      throw error;
    },
  );
  return theme;
}

async function fetchFont(url: string): Promise<ArrayBuffer> {
  const answer = await fetch(url);
  if (!answer.ok) throw new Error(`Font not loaded: ${answer.status}`);
  return answer.arrayBuffer();
}
