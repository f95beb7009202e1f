import { defer, filter, switchMap, take, timer } from 'rxjs';
import { useAppState } from '#/account/appState';
import { amountToAsk, type Debt } from '#/customers/receivables/sendPaymentReminder';
import { watchCustomerBooks } from '#/data/customerBooks';
import { afterWrites, writesUnderway } from '#/data/line/afterWrites';
import { useWatch } from '#/data/useWatch';
import { type watchWholeList, wholeFromServer } from '#/data/watchWholeList';

/** For each customer the phone's store would look through all records of the business, and hold up what is saved. */
const pastStore: typeof watchWholeList = (question, read) => defer(wholeFromServer(question, read));

/**
 * What his account says of a debt; undefined until it is known. It is read once the row has stood there for a moment:
 * a long list that is scrolled past asks nothing.
 */
export function useAmountToAsk({ customerId, amount, title }: Debt) {
  const { repository } = useAppState();
  const { value } = useWatch(
    () =>
      timer(500).pipe(
        switchMap(() => new Promise<void>(afterWrites)),
        // A payment that is still on its way is missing in the server's sum: better none than that.
        filter(() => writesUnderway.get() === 0),
        switchMap(() => watchCustomerBooks(repository, customerId, pastStore)),
        take(1),
      ),
    [repository, customerId, amount],
  );
  return value?.isComplete ? amountToAsk({ amount, title }, value.books) : undefined;
}
