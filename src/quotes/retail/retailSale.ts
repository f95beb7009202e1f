import { formatLira } from '#/kit/text/money';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { type LineItem, linesTotal } from '#/model/lineItem';
import { type QuoteRecord, quote } from '#/model/quote';
import { authorLabel } from '#/model/rights';
import { type Actor, isEmployeeUser } from '#/model/user';
import { approvedBy } from '#/quotes/approval/approvedBy';

/** Everybody else's sales are looked at first, by the server or by an approver. */
export const salesNeedNoApproval = ({ person, business }: Actor) =>
  business.isletme && !isEmployeeUser(person);

/** What keeps a sale over the counter from being saved. */
export function retailSaleProblem(lines: readonly LineItem[], discount: number): string | null {
  if (lines.length === 0) return 'Stoktan en az bir ürün ekle.';
  return linesTotal(lines) < discount
    ? `Onayda verilen ${formatLira(discount)} indirim ürünlerin toplamından büyük; ürün ekle.`
    : null;
}

interface NewSale extends Actor {
  customer: CustomerRecord;
  lines: readonly LineItem[];
  id: string;
  no: number;
  now: Date;
}

/** Goods alone: no work, no device, and a price of today. */
export function newRetailSale({ customer, lines, id, no, now, ...seller }: NewSale): QuoteRecord {
  return {
    ...quote.read(id, {}, now),
    tur: 'perakende',
    no,
    musteriId: customer.id,
    musteriAd: customerDisplayName(customer),
    gecerlilikGun: 1,
    aciklama: 'Perakende satış',
    malzemeler: storedLines(lines, seller),
    fiyatKdv: seller.business.fiyatKdv || 'yok',
    yapan: authorLabel(seller.person, seller.business),
    hazirlayanUid: seller.person.id,
    ...saleApproval(seller, now),
  };
}

/** Other goods on a sale that isn't made yet: it is judged anew. */
export function rebuildEditedSale(
  sale: QuoteRecord,
  lines: readonly LineItem[],
  seller: Actor,
  now: Date,
): QuoteRecord {
  return {
    ...sale,
    malzemeler: storedLines(lines, seller),
    durum: 'taslak',
    sonucTarihi: null,
    hazirlayanUid: sale.hazirlayanUid || seller.person.id,
    ...saleApproval(seller, now),
  };
}

/** A team's sales are read by people who may not see costs. */
const storedLines = (lines: readonly LineItem[], { business }: Actor): LineItem[] =>
  lines.map((line) => (business.isletme ? { ...line, birimMaliyet: 0 } : line));

export const saleApproval = (seller: Actor, now: Date): Partial<QuoteRecord> =>
  salesNeedNoApproval(seller)
    ? approvedBy(seller.person, seller.business, now)
    : { onay: 'bekliyor', onayNotu: '' };
