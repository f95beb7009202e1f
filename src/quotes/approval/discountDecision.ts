import { formatPercentTr } from '#/kit/text/numbers';
import { type QuoteRecord, quoteGrossTotal, quoteNetTotal } from '#/model/quote';
import { canApproveDiscount } from '#/model/quoteApproval';
import type { Actor } from '#/model/user';

/** What the discount that an approver types would come to. */
export function discountDecision(quote: QuoteRecord, discount: number, { person, business }: Actor) {
  const subtotal = quoteGrossTotal(quote);
  const limit = business.mudurIndirimSiniri;
  let problem: string | null = null;
  if (discount > subtotal) problem = 'İndirim toplamdan büyük olamaz.';
  else if (!canApproveDiscount(person, business, { discount, subtotal }))
    problem = `En çok %${limit} indirim onaylayabilirsin; fazlasını patron onaylar.`;
  return {
    subtotal,
    payable: quoteNetTotal({ ...quote, indirim: discount }),
    share: discount >= 1 && subtotal >= 1 ? `İndirim ${formatPercentTr((discount * 100) / subtotal)}` : null,
    problem,
  };
}
