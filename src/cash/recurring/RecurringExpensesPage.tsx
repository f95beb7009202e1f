/*
 * Lists the recurring expenses with their monthly total and leads to the editor, for a new one
 * through the floating button and for an existing one through its card. The live list drives what
 * is shown: no value yet means loading, an empty list means the empty state, and otherwise the
 * total and the cards appear. Changes reach the page through that list, so nothing has to be
 * reloaded after the editor closes.
 */
import { useAppState, useBusiness } from '#/account/appState';
import { recurringExpenseEditorPage } from '#/cash/pages';
import { RecurringExpenseCard } from '#/cash/recurring/RecurringExpenseCard';
import { useLive } from '#/data/useLive';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { StatusNote } from '#/kit/views/StatusNote';
import IconEventRepeat from '~icons/ic/baseline-event-repeat';
import IconAdd from '~icons/ic/round-add';

/** What the business pays every month, and whether it has. */
export function RecurringExpensesPage() {
  // Undefined until the first value arrives, which is not the same as an empty list; the
  // conditions below tell the two apart.
  const expenses = useLive(useAppState().recurringExpenses);
  const { isletme } = useBusiness();
  // One moment for the whole list, so that the cards judge what is due by the same clock.
  const now = useNow();
  // Paused expenses are still listed but add nothing: 900 active and 300 paused make 900.
  const monthly = sumOf(expenses ?? [], (one) => (one.aktif ? one.tutar : 0));

  return (
    <>
      <TopBar title="Her ay ödenenler" />
      <PageWidthBox>
        <PageColumn gap={10}>
          <Note>
            Kira, fatura, sigorta gibi her ay ödediklerin. Günü gelince{' '}
            {isletme ? "Kasa'da ve bildirimlerde" : "Bugün'de"} "Ödendi mi?" diye sorulur; onaylayınca kasaya
            gider olarak yazılır.
          </Note>
          {!expenses && <LoadingView />}
          {expenses?.length === 0 && (
            <EmptyState
              icon={IconEventRepeat}
              title="Henüz tanım yok"
              message="Kira, aidat gibi her ay ödenen gideri ekle."
            />
          )}
          {expenses && expenses.length > 0 && (
            <SectionHeading
              title="Aylık toplam"
              trailing={<StatusNote tone="bilgi">{formatLira(monthly)}</StatusNote>}
            />
          )}
          {expenses?.map((expense) => (
            <RecurringExpenseCard key={expense.id} expense={expense} now={now} />
          ))}
        </PageColumn>
      </PageWidthBox>
      <FloatingAction
        icon={IconAdd}
        label="Gider ekle"
        onPressed={() => pushScreen(recurringExpenseEditorPage, {})}
      />
    </>
  );
}
