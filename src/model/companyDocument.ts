import { daysBetween } from '#/kit/text/calendar';
import { compareDates } from '#/kit/text/order';
import { date, oneOf, type RecordOf, record, text, truth, typedText } from '#/model/record';
import { type Fields, removed, type Write } from '#/model/writes';

/** The certificates a business is asked for; `personal` ones are issued to a technician. */
export const companyDocumentKinds = [
  { key: 'tse_hyb', label: 'TSE Hizmet Yeterlilik Belgesi', issuer: 'TSE', personal: false },
  { key: 'fgaz', label: 'F-gaz şirket belgesi (TS 13905)', issuer: 'TSE', personal: false },
  { key: 'myk', label: 'MYK Mesleki Yeterlilik Belgesi', issuer: '', personal: true },
  { key: 'dogalgaz', label: 'Doğalgaz iç tesisat yetki belgesi', issuer: '', personal: false },
  { key: 'yangin', label: 'Yangın söndürme cihazı servis yeterlilik belgesi', issuer: '', personal: false },
  { key: 'titck', label: 'Tıbbi cihaz teknik servis belgesi', issuer: 'TİTCK', personal: false },
  {
    key: 'iydks',
    label: 'İş yeri dışında satış yetki belgesi',
    issuer: 'Ticaret İl Müdürlüğü',
    personal: false,
  },
  { key: 'yetkili', label: 'Yetkili servis belgesi', issuer: '', personal: false },
  { key: 'ustalik', label: 'Ustalık belgesi', issuer: '', personal: true },
  { key: 'diger', label: 'Diğer', issuer: '', personal: false },
] as const;

export const companyDocument = record({
  tur: oneOf(
    companyDocumentKinds.map((kind) => kind.key),
    'diger',
  ),
  ad: typedText,
  no: typedText,
  veren: typedText,
  kisi: typedText,
  alinma: date,
  /** Null never expires. */
  bitis: date,
  /** Stands at the head of the business's documents. */
  pdf: truth,
  foto: text,
  not: typedText,
});
export type CompanyDocumentRecord = RecordOf<typeof companyDocument>;

/** The documents without an end stand last. */
export const compareDocumentsByExpiry = (a: CompanyDocumentRecord, b: CompanyDocumentRecord) => {
  if (a.bitis && b.bitis) return compareDates(a.bitis, b.bitis);
  return Number(b.bitis !== null) - Number(a.bitis !== null);
};

type Expiring = Pick<CompanyDocumentRecord, 'bitis'>;
export const documentDaysLeft = ({ bitis }: Expiring, today: Date) =>
  bitis ? daysBetween(bitis, today) : null;

/** On its last day a document is still valid. */
export function companyDocumentState(one: Expiring, today: Date) {
  const days = documentDaysLeft(one, today);
  if (days === null) return 'suresiz';
  if (days < 0) return 'doldu';
  return days <= 60 ? 'yaklasiyor' : 'gecerli';
}

export const companyDocumentStateHeadings = {
  doldu: 'Süresi dolan',
  yaklasiyor: 'Süresi yaklaşan',
  gecerli: 'Geçerli',
  suresiz: 'Süresiz',
};

/** Kept in the business record by the server, so that menus and papers needn't read the collection. */
export const companyDocumentSummaries = (documents: readonly CompanyDocumentRecord[]): Fields[] =>
  documents.slice(0, 30).map(({ id, ad, tur, no, bitis, pdf }) => ({ id, ad, tur, no, bitis, pdf }));

/** `stored` is what the editor was opened with. */
export function companyDocumentWrite(
  path: string,
  saved: CompanyDocumentRecord,
  stored?: CompanyDocumentRecord,
): Write {
  if (!stored) return { path, set: companyDocument.whole(saved) };
  const changes = companyDocument.edited(stored, saved);
  // The server reminds of each expiry once; another day is another expiry.
  return { path, update: 'bitis' in changes ? { ...changes, hatirlatilan: removed } : changes };
}
