/*
 * Watches one customer's record and books and picks what the page shows for them: the retry view,
 * the not-found notice, the loading view or the account.
 */
import { useAppState, useBusiness } from '#/account/appState';
import { useCustomer } from '#/account/useCustomer';
import { AccountStatement } from '#/cash/statement/AccountStatement';
import { watchCustomerBooks } from '#/data/customerBooks';
import { useWatch } from '#/data/useWatch';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { RetryView } from '#/kit/views/RetryView';
import IconPersonOff from '~icons/ic/outline-person-off';

/** "Hesap ekstresi": what one customer owes and has paid, in one account. */
export function AccountStatementPage({ customerId }: { customerId: string }) {
  const { repository } = useAppState();
  const customer = useCustomer(customerId);
  const { isletme } = useBusiness();
  const { value, error, retry } = useWatch(
    () => watchCustomerBooks(repository, customerId),
    [repository, customerId, isletme],
  );

  function content() {
    // Comes first, so a failed read offers the retry even if the customer or earlier books are at
    // hand.
    if (error) {
      return (
        <RetryView message="Ekstre okunamadı. İnternet bağlantını kontrol edip yeniden aç." onRetry={retry} />
      );
    }
    // Null means that there is no such customer; undefined falls through to the loading view.
    if (customer === null) return <EmptyState icon={IconPersonOff} message="Müşteri bulunamadı." />;
    // The spread hands on books and isComplete together, so the account is drawn with the
    // completeness that belongs to those books.
    return customer && value ? <AccountStatement customer={customer} {...value} /> : <LoadingView />;
  }

  return (
    <>
      <TopBar title="Hesap ekstresi" />
      <PageWidthBox>{content()}</PageWidthBox>
    </>
  );
}
