import { switchMap, take, timer } from 'rxjs';
import { useAppState } from '#/account/appState';
import { amountToAsk, type Debt } from '#/customers/receivables/sendPaymentReminder';
import { watchCustomerBooks } from '#/data/customerBooks';
import { useWatch } from '#/data/useWatch';

/**
 * What his account says of a debt; undefined until it is known. It is read once the row has stood there for a moment:
 * a long list that is scrolled past asks nothing.
 */
export function useAmountToAsk({ customerId, amount, title }: Debt) {
  const { repository } = useAppState();
  const { value } = useWatch(
    () =>
      timer(500).pipe(
        switchMap(() => watchCustomerBooks(repository, customerId)),
        take(1),
      ),
    [repository, customerId, amount],
  );
  return value?.isComplete ? amountToAsk({ amount, title }, value.books) : undefined;
}
