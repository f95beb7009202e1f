import { matchesAnyKeyword, partsOfWork, splitCommaList } from '#/kit/text/phrases';
import { toLowerCaseTr } from '#/kit/text/turkish';

interface Vocabulary {
  workKinds: readonly string[];
  /** Kinds of work of the trade that count as maintenance. */
  maintenanceWorkKinds: readonly string[];
  /** The office wrote it, not the customer: it holds no complaint. */
  isFromQuote: boolean;
}

/** "Arıza, kombi bakımı, su akıtıyor": what is to be done, and what the customer complains of. */
export function splitWorkDescription(
  description: string,
  { workKinds, maintenanceWorkKinds, isFromQuote }: Vocabulary,
) {
  const kinds = new Set<string>();
  const items: string[] = [];
  const complaints: string[] = [];
  const isMaintenance = (part: string) => matchesAnyKeyword([part], maintenanceWorkKinds);
  // A complaint keeps its lines; work that stands below one is said by itself.
  const parts = splitCommaList(description).flatMap((part) =>
    isMaintenance(part) ? partsOfWork(part) : part,
  );
  for (const part of parts) {
    const kind = workKinds.find((one) => toLowerCaseTr(one) === toLowerCaseTr(part));
    if (kind) kinds.add(kind);
    else if (isFromQuote ? !isQuoteTitle(part) : isMaintenance(part)) {
      items.push(part);
    } else if (!isFromQuote) complaints.push(part);
  }
  return { kinds: [...kinds], items, complaint: complaints.join(', ') };
}

const isQuoteTitle = (part: string) => /^Teklif\s+T-\d+(-R\d+)?$/.test(part);
