import { useState } from 'react';
import { useAppState, useRights } from '#/account/appState';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { useLive } from '#/data/useLive';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { replaceScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { enteredAmount } from '#/kit/text/money';
import { isTakenBack, type StockCardRecord } from '#/model/stockCard';
import { isStockCardPending } from '#/model/stockLevel';
import { askAboutDuplicate } from '#/stock/card/askAboutDuplicate';
import { clearCostAfterNewPrice } from '#/stock/card/costAfterNewPrice';
import { followCard, openProduct } from '#/stock/card/openedProduct';
import { priceEditingRole } from '#/stock/card/priceEditingRole';
import { type ProductForm, productFromForm } from '#/stock/card/productForm';
import { findDuplicateCard, productProblem } from '#/stock/card/productProblem';
import { productPage } from '#/stock/pages';
import { changedStockCardWrites, newStockCardWrites } from '#/stock/stockCardWrites';

export type ProductEditor = ReturnType<typeof useProductEditor>;

interface EditedProduct {
  /** As it stands now; none for a new product. */
  card: StockCardRecord | undefined;
  initialBarcode?: string | undefined;
  isForQuotes: boolean;
}

export function useProductEditor({ card, initialBarcode, isForQuotes }: EditedProduct) {
  const { repository, activeStockCards, passiveStockCards } = useAppState();
  const active = useLive(activeStockCards) ?? [];
  const passive = useLive(passiveStockCards);
  const { close, isOpen } = usePage();
  const rights = useRights();
  const roles = priceEditingRole(rights);
  const isTeam = repository.isBusinessAccount;

  const [followed, setFollowed] = useState(card);
  const [opened, setOpened] = useState(() => openProduct(card, initialBarcode));
  const [problem, setProblem] = useState<string | null>(null);
  if (card && card !== followed) {
    setFollowed(card);
    setOpened(followCard(opened, card));
  }
  const { form, start } = opened;
  const isQuantityLocked = card !== undefined && isTeam && !rights.isOwner;
  const awaitsPrice = !roles.pricesHidden && card !== undefined && isStockCardPending(card);

  async function save() {
    const before = opened.card;
    const others = [...active, ...passive].filter((other) => other.id !== before?.id && !isTakenBack(other));
    const found = productProblem(form, { others, needsSalePrice: awaitsPrice });
    setProblem(found);
    if (found) return;
    const duplicate = isForQuotes ? null : findDuplicateCard(form, others, before);
    if (duplicate) {
      const answer = await askAboutDuplicate(duplicate);
      if (!answer || !isOpen()) return;
      if (answer === 'open') {
        void replaceScreen(productPage, { cardId: duplicate.card.id });
        return;
      }
    }
    const saved = productFromForm(form, {
      ...roles,
      id: before?.id ?? newId(),
      opened: before,
      isQuantityLocked,
      by: repository.actorName,
    });
    const cost =
      before && !isForQuotes ? await clearCostAfterNewPrice(before, saved, !repository.isEmployee) : 'kept';
    if (!cost || !isOpen()) return;
    const correctsCost = cost === 'corrected';
    const writes = before
      ? changedStockCardWrites({ ...roles, card: saved, opened: before, correctsCost }, repository)
      : newStockCardWrites(saved, repository);
    if (writes.length > 0) trackPendingWrite(writes, 'Stok kartı');
    close();
    if (awaitsPrice) showSnackMessage(`${saved.ad.trim()} onaylandı.`);
    else if (roles.pricesHidden && !before) {
      showSnackMessage('Kart açıldı; fiyatını muhasebe yazıp onaylayacak.');
    }
  }

  return {
    card,
    form,
    edit(changes: Partial<ProductForm>) {
      setOpened((latest) => ({ ...latest, form: { ...latest.form, ...changes } }));
      setProblem(null);
    },
    isDirty: () => JSON.stringify(form) !== JSON.stringify(start),
    save,
    problem,
    isTeam,
    isCounted: form.kartTuru !== 'hizmet',
    isQuantityLocked,
    awaitsPrice,
    salePriceMissing: enteredAmount(form.satisFiyati) < 1,
    ...roles,
  };
}
