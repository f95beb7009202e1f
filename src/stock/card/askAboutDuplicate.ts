import { ask } from '#/kit/dialogs/ask';
import type { DuplicateCardMatch } from '#/stock/card/productProblem';

/** Undefined when he goes back to what he typed. */
export function askAboutDuplicate({ byBarcode, card }: DuplicateCardMatch) {
  const found = byBarcode ? `Bu barkod "${card.ad}" kartında` : `"${card.ad}" adında bir kart var`;
  return ask({
    title: byBarcode ? 'Bu barkod başka kartta' : 'Aynı adda kart var',
    text: `${found}${card.aktif ? '' : ' (arşivde)'}. İkinci kart stoğu ve maliyeti ikiye böler; çoğu zaman var olan kartı açmak doğrudur.`,
    answers: { Vazgeç: undefined, 'Yine de kaydet': 'save', 'Kartı aç': 'open' },
  });
}
