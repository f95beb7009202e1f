import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { soon } from '#/data/soon';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { usePage } from '#/kit/pages/usePage';
import { enteredAmount } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { LineItem } from '#/model/lineItem';
import { leastQuantity } from '#/model/materialLine';
import { stockCard } from '#/model/stockCard';
import { isServiceCard } from '#/model/stockLevel';
import { isSalesRepresentative } from '#/model/user';
import { rememberLine } from '#/quotes/lines/earlierLines';
import { type LineForm, lineFromForm, linkedByName, quantityInBaseUnit } from '#/quotes/lines/lineForm';
import { asksForCost, deductsFromStockOnSave, lineItemSheetTexts } from '#/quotes/lines/lineItemSheetTexts';
import { newStockCardWrites } from '#/stock/stockCardWrites';

interface LineConfirmation {
  line: LineItem | undefined;
  isQuote: boolean;
  /** A sales representative keeps what he sells in his product list. */
  addsToProducts: boolean;
  close: (line: LineItem) => void;
}

/** "Tamam": asks about what looks like a slip, and closes the sheet with the line. */
export function useConfirmLine({ line, isQuote, addsToProducts, close }: LineConfirmation) {
  const { repository, activeStockCards } = useAppState();
  const { business, rights } = repository;
  const sheet = usePage();
  const [problem, setProblem] = useState<string>();

  async function confirm(form: LineForm) {
    const name = form.ad.trim();
    if (!name) return setProblem(lineItemSheetTexts(business).nameMissing);
    const quantity = quantityInBaseUnit(form);
    if (!quantity || quantity <= 0) return setProblem('Miktarı yaz.');
    const isFree = isQuote && enteredAmount(form.birimFiyat) < 1 && (!business.isletme || rights.seesPrices);
    if (isFree && !(await confirmFreeLine(name))) return;

    // Goods that are named without their card would never leave the stock.
    const cards = await soon(activeStockCards);
    if (!sheet.isOpen()) return;
    const card = cards.find((one) => one.id === form.stokId);
    if (card && !isServiceCard(card) && deductsFromStockOnSave(isQuote, business)) {
      const available = card.miktar + (line?.stokId === card.id ? line.miktar : 0);
      if (quantity > available + leastQuantity && !(await confirmShortage(card.birim, available, quantity)))
        return;
      if (!sheet.isOpen()) return;
    }

    const confirmed = lineFromForm(linkedByName(form, cards), asksForCost(isQuote, business));
    if (isQuote && isSalesRepresentative(business) && !confirmed.stokId && addsToProducts) {
      confirmed.stokId = addProduct(confirmed);
    }
    void rememberLine(repository.person.id, confirmed);
    close(confirmed);
  }

  function addProduct({ ad, birim, birimFiyat, birimMaliyet }: LineItem): string {
    const id = newId();
    const prices = { satisFiyati: birimFiyat, alisFiyati: birimMaliyet };
    const card = { ...stockCard.read(id, {}, new Date()), ad, birim, ...prices };
    trackPendingWrite(newStockCardWrites(card, repository), 'Stok kartı');
    return id;
  }

  return { confirm, problem, setProblem };
}

const confirmFreeLine = (name: string) =>
  confirmAction({
    title: 'Fiyat yazmadın',
    text: `${name} ücretsiz kalem olarak (0\u00a0₺) mı eklensin?`,
    yes: 'Ücretsiz ekle',
    destructive: false,
  });

const confirmShortage = (unit: string, available: number, wanted: number) =>
  confirmAction({
    title: 'Stokta yeterli yok',
    text: `Stokta ${formatQuantityWithUnit(unit, available)} var, sen ${formatQuantityWithUnit(unit, wanted)} yazdın. Yine de yazılsın mı? Stok eksiye düşer. Vinç gibi bir hizmetse ürün kartında "Hizmet"i seç.`,
    yes: 'Yine de yaz',
    destructive: false,
  });
