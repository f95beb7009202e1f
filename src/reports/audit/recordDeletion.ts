/*
 * Turns what the server says about deletable records into typed values and Turkish sentences.
 * Before a deletion, answers become search results, row details and a warning; afterwards, the
 * counts in the answer become a message, and log entries become one line. The collection name in
 * kol steers the wording throughout. No function here calls the server, so the texts about
 * consequences describe what the server does and have to be kept in step with it.
 */
import { formatDateTimeLong } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { DeletionLogEntry } from '#/model/deletionLogEntry';
import { isMap, listOf, type PartValue, part, text, truth, whole } from '#/model/record';
import type { Fields } from '#/model/writes';

/**
 * The key is sent to the server as the kind to search in; label and hint are shown at the search
 * field.
 */
interface DeletionSearchKind {
  key: string;
  label: string;
  hint: string;
  /**
   * Left out for kinds that are searched by words, which the field treats as not numeric.
   */
  isNumeric?: boolean;
}

/** How the record that was opened by mistake can be found. */
export const deletionSearchKinds: readonly [DeletionSearchKind, ...DeletionSearchKind[]] = [
  { key: 'musteri', label: 'Müşteri', hint: 'Ad ya da telefon' },
  { key: 'teklif', label: 'Teklif no', hint: 'Teklif numarası (ör. 12)', isNumeric: true },
  { key: 'servisFormu', label: 'Servis formu no', hint: 'Form numarası (ör. 87)', isNumeric: true },
  { key: 'is', label: 'İş', hint: 'Müşteri adı, telefonu ya da iş kimliği' },
];

const deletionSearchResult = part({
  kol: text,
  id: text,
  baslik: text,
  alt: text,
  iptal: truth,
  /** What else is there of a customer: "2 teklif, 1 iş kaydı". */
  belgeler: text,
  /** Devices of a customer. */
  cihaz: whole,
});
export type DeletionSearchResult = PartValue<typeof deletionSearchResult>;

/**
 * An answer without "sonuclar" gives an empty list, and elements that aren't records are dropped.
 */
export function deletionSearchResults(answer: Fields): DeletionSearchResult[] {
  return listOf(deletionSearchResult).read(answer.sonuclar, new Date(0), {});
}

/** How much went or changed with the record. */
const deletionOutcome = part({
  /** Jobs that now carry the customer's name themselves. */
  adYazilan: whole,
  ekSilinen: whole,
  stokIade: whole,
});

const collectionLabels: Record<string, string> = {
  musteriler: 'Müşteri',
  teklifler: 'Teklif',
  isler: 'İş kaydı',
  randevular: 'Randevu',
};
/**
 * A collection without a label shows its own name, so the sentence still names something.
 */
export const collectionKindLabel = (collection: string) => collectionLabels[collection] ?? collection;

export function foundRecordDetail({ kol, alt, belgeler, cihaz }: DeletionSearchResult): string {
  const parts = [collectionKindLabel(kol), alt];
  // Documents and devices are told of customers alone. With 2 quotes and 3 devices in Kadıköy the
  // row reads "Müşteri · Kadıköy · belgeleri: 2 teklif · 3 cihaz".
  if (kol === 'musteriler') {
    parts.push(belgeler ? `belgeleri: ${belgeler}` : 'belgesi yok', cihaz > 0 ? `${cihaz} cihaz` : '');
  }
  return joinNonBlankWithDot(parts);
}

/** Exactly what goes, and what stays. */
export function deletionConsequence({ kol, belgeler, cihaz }: DeletionSearchResult): string {
  switch (kol) {
    case 'musteriler': {
      const devices = cihaz > 0 ? ` ve ${cihaz} cihazı` : '';
      const left = belgeler
        ? ` Belgeleri (${belgeler}) silinmez; iş kayıtlarına müşteri adı yazılır, "Kartı silinen müşteriler"de görünür.`
        : '';
      // With 3 devices and "2 teklif" both halves appear; with no devices and no documents just
      // "Müşteri kartı silinir." remains.
      return `Müşteri kartı${devices} silinir.${left}`;
    }
    case 'teklifler':
      return 'Teklif silinir; müşteriye giden bağlantı da kapanır.';
    case 'isler':
      return 'Kayıt, bağlı randevusu ve depo listesi silinir; stoktan düşülen malzeme stoğa döner. Tahsilat kayıtları ve fotoğraflar kalır.';
    // Meant for appointments, but any collection not named above gets this text as well, so a new
    // kind of record needs its own case.
    default:
      return 'Randevu ve depo listesi silinir; ayrılan malzeme serbest kalır. Bağlı iş kaydı, tahsilat kayıtları ve fotoğraflar kalır.';
  }
}

/**
 * The answer is read leniently: anything but a map counts as empty, and a missing count adds no
 * sentence. The deletion has succeeded by then, so an odd answer must not turn it into a failure.
 */
export function deletedMessage(kol: string, answer: unknown): string {
  const { adYazilan, ekSilinen, stokIade } = deletionOutcome.read(
    isMap(answer) ? answer : {},
    new Date(0),
    {},
  );
  // Always said; the rest follows the counts. For a customer with adYazilan 2 and ekSilinen 1 come
  // "2 iş kaydına müşteri adı yazıldı." and "1 cihaz da silindi."
  const sentences = [`${collectionKindLabel(kol)} silindi; kopyası silme kayıtlarında.`];
  if (adYazilan > 0) sentences.push(`${adYazilan} iş kaydına müşteri adı yazıldı.`);
  // The same count means different things by collection: devices for a customer, the closed link
  // for a quote, where the number isn't told, and otherwise the connected appointment and depot
  // list.
  if (ekSilinen > 0) {
    if (kol === 'musteriler') sentences.push(`${ekSilinen} cihaz da silindi.`);
    else if (kol === 'teklifler') sentences.push('Müşteriye giden bağlantı kapandı.');
    else sentences.push(`${ekSilinen} bağlı kayıt (randevu, depo listesi) da silindi.`);
  }
  if (stokIade > 0) sentences.push(`${stokIade} stok kalemi stoğa döndü.`);
  return sentences.join(' ');
}

/**
 * Spaces at the ends don't count. The dialog's button depends on this, and with it whether a
 * deletion can be asked for.
 */
export const isReasonEnough = (reason: string) => reason.trim().length >= 3;

/**
 * Date, name and remaining documents drop out when blank; the reason always keeps its place
 * because of its label.
 */
export const deletionLogDetail = ({ tarih, silenAd, sebep, kalanBelge }: DeletionLogEntry) =>
  joinNonBlankWithDot([
    tarih ? formatDateTimeLong(tarih) : '',
    silenAd,
    `Sebep: ${sebep}`,
    kalanBelge ? `kalan belgeler: ${kalanBelge}` : '',
  ]);
