import { matchesAnyKeyword, partsOfWork, splitCommaList } from '#/kit/text/phrases';
import { searchKey, toLowerCaseTr } from '#/kit/text/turkish';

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
  const isWork = (part: string) =>
    matchesAnyKeyword([part], maintenanceWorkKinds) ||
    partsOfWork(part).some((line) => workLine.test(searchKey(line)));
  // A complaint keeps its lines; work that stands below one is said by itself.
  const parts = splitCommaList(description).flatMap((part) => (isWork(part) ? partsOfWork(part) : part));
  for (const part of parts) {
    const kind = workKinds.find((one) => toLowerCaseTr(one) === toLowerCaseTr(part));
    if (kind) kinds.add(kind);
    else if (isFromQuote ? !isQuoteTitle(part) : isWork(part)) {
      items.push(part);
    } else if (!isFromQuote) complaints.push(part);
  }
  return { kinds: [...kinds], items, complaint: complaints.join(', ') };
}

/** "Genleşme tankı değişimi". Who complains says what happens: "Basınç ayarı bozuk", "Su akıtıyor". */
const workLine = /^(?!.*[iu]yor)(.* )?(degisimi|temizligi|ayari|dolumu|kontrolu|tamiri|olcumu|testi|sokumu)$/;

const isQuoteTitle = (part: string) => /^Teklif\s+T-\d+(-R\d+)?$/.test(part);
