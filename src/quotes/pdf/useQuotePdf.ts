import { useState } from 'react';
import { buildQuotePdf, type QuotePdfInput } from '#/quotes/pdf/buildQuotePdf';

type Pdf = Promise<Uint8Array<ArrayBuffer>>;

/**
 * Gives the document of the quote on screen. It is made when first asked for, and anew only after something on it
 * has changed; preview, printing and sharing take the same one.
 */
export function useQuotePdf(input: QuotePdfInput): () => Pdf {
  const key = printedContent(input);
  const [kept, keep] = useState(() => ({ key, load: keptBuild(input) }));
  if (kept.key === key) return kept.load;
  const load = keptBuild(input);
  keep({ key, load });
  return load;
}

/** Customers and devices change with every visit, and nothing of that is printed. */
const printedContent = ({ customer, device, ...input }: QuotePdfInput): string =>
  JSON.stringify({
    ...input,
    customer: customer && { ...customer, guncelleme: null, sonIs: null },
    device: device && { ...device, sonBakim: null, bekletBitis: null },
  });

function keptBuild(input: QuotePdfInput): () => Pdf {
  let pdf: Pdf | undefined;
  return () => {
    pdf ??= buildQuotePdf(input).catch((error) => {
      // The next request tries again.
      pdf = undefined;
      throw error;
    });
    return pdf;
  };
}
