import { hasSurname } from '#/kit/text/names';
import { isNotBlank } from '#/kit/text/phrases';
import type { CustomerRecord } from '#/model/customer';
import type { QuoteFigures } from '#/model/quoteFigures';
import type { QuoteForm } from '#/quotes/editor/quoteForm';

interface QuoteProblem {
  text: string;
  badge: '1 eksik' | 'Düzelt';
}

/** Documents and messages address people by their surname. */
export const asksForName = ({ isletme, ad }: Pick<CustomerRecord, 'isletme' | 'ad'>) =>
  !isletme && !hasSurname(ad);

/** What keeps the quote from being saved; null when nothing does. */
export function quoteProblem(
  form: QuoteForm,
  customer: Pick<CustomerRecord, 'isletme'>,
  { labour, subtotal, discount }: QuoteFigures,
): QuoteProblem | null {
  const hasName = customer.isletme ? isNotBlank(form.musteriAd) : hasSurname(form.musteriAd);
  if (!hasName) return { text: 'Müşterinin adını ve soyadını yaz (ör. Ad Soyad).', badge: '1 eksik' };
  if (!isNotBlank(form.aciklama) && form.malzemeler.length === 0 && labour === 0) {
    return { text: 'Yapılacak işi, bir kalemi ya da işçiliği yaz.', badge: '1 eksik' };
  }
  if (subtotal < discount) return { text: 'İndirim toplamdan büyük olamaz.', badge: 'Düzelt' };
  return null;
}
