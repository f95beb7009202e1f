import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useLive } from '#/data/useLive';
import type { QuoteRecord } from '#/model/quote';
import { approvalBanner } from '#/quotes/page/approvalBanner';
import { ToneBox } from '#/quotes/page/ToneBox';
import IconEditNote from '~icons/ic/outline-edit-note';
import IconInfo from '~icons/ic/outline-info';
import IconVerified from '~icons/ic/outline-verified';
import IconBlock from '~icons/ic/round-block';
import IconHourglass from '~icons/ic/round-hourglass-empty';

const icons = {
  block: IconBlock,
  hourglass: IconHourglass,
  verified: IconVerified,
  editNote: IconEditNote,
  info: IconInfo,
};

export function QuoteApprovalBanner({ quote }: { quote: QuoteRecord }) {
  const { labourPrices, activeStockCards } = useAppState();
  const banner = approvalBanner(quote, {
    person: useCurrentUser(),
    business: useBusiness(),
    labourList: useLive(labourPrices),
    stockCards: useLive(activeStockCards) ?? [],
  });
  return banner && <ToneBox tone={banner.tone} icon={icons[banner.icon]} text={banner.text} />;
}
