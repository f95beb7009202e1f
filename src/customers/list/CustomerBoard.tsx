import { useCallback, useRef, useState } from 'react';
import { useAppState } from '#/account/appState';
import { CustomerDetailPage } from '#/customers/card/CustomerDetailPage';
import type { CustomerListProps } from '#/customers/list/CustomerCards';
import { CustomerListRow } from '#/customers/list/CustomerListRow';
import { CustomerSearchField } from '#/customers/list/CustomerSearchField';
import { CustomersNotLoaded } from '#/customers/list/CustomersNotLoaded';
import { NoCustomers } from '#/customers/list/NoCustomers';
import { useLive } from '#/data/useLive';
import { ScrollArea } from '#/kit/pages/ScrollArea';
import { LongList } from '#/kit/views/LongList';
import { findCustomerById } from '#/model/customer';
import styles from './CustomerBoard.module.css';

interface CustomerBoardProps extends CustomerListProps {
  /** The id of the customer who was tapped last. */
  chosen: string;
  onChosen: (customerId: string) => void;
}

/** The wide screen's list, with the chosen customer beside it. */
export function CustomerBoard(board: CustomerBoardProps) {
  const { query, onSearch, results, canAdd, chosen, onChosen, ...row } = board;
  const customers = useLive(useAppState().customers) ?? [];
  const [shown, setShown] = useState({ query, customerId: '' });
  const card = useRef<HTMLElement>(null);
  // Whoever is shown stays while colleagues' work moves the list: a payment is booked on the open card.
  const stays = shown.query === query && findCustomerById(customers, shown.customerId);
  const selected = (stays || results?.find((one) => one.id === chosen) || results?.[0])?.id;
  if (selected && (shown.query !== query || shown.customerId !== selected)) {
    setShown({ query, customerId: selected });
  }

  const choose = useCallback(
    (customerId: string) => {
      onChosen(customerId);
      setShown((before) => ({ ...before, customerId }));
      // By keyboard all the customers that follow in the list would come before the card.
      if (document.activeElement?.matches(':focus-visible')) card.current?.focus();
    },
    [onChosen],
  );

  return (
    <div className={styles.board}>
      <section className={styles.list} aria-label="Müşteri listesi">
        <div className={styles.search}>
          <CustomerSearchField value={query} onChanged={onSearch} resultCount={results?.length} />
        </div>
        <div className={styles.rows}>
          <ScrollArea>
            {!results && <CustomersNotLoaded />}
            {results?.length === 0 && <NoCustomers searched={query.trim()} canAdd={canAdd} />}
            {results && results.length > 0 && (
              <LongList items={results} rowHeight={72}>
                {(customer) => (
                  <CustomerListRow
                    customer={customer}
                    {...row}
                    selected={customer.id === selected}
                    onTap={choose}
                  />
                )}
              </LongList>
            )}
          </ScrollArea>
        </div>
      </section>
      <section ref={card} className={styles.customer} aria-label="Seçilen müşteri" tabIndex={-1}>
        {selected ? (
          <ScrollArea key={selected}>
            <CustomerDetailPage customerId={selected} embedded />
          </ScrollArea>
        ) : (
          results && <p className={styles.nobody}>Soldan bir müşteri seç.</p>
        )}
      </section>
    </div>
  );
}
