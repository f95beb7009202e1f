import { useLayoutEffect, useRef } from 'react';
import { CustomerCard, customerCardHeight } from '#/customers/list/CustomerCard';
import { CustomerSearchField } from '#/customers/list/CustomerSearchField';
import { CustomersNotLoaded } from '#/customers/list/CustomersNotLoaded';
import type { CustomerFigures } from '#/customers/list/customerFigures';
import { NoCustomers } from '#/customers/list/NoCustomers';
import { useScrollArea } from '#/kit/pages/ScrollArea';
import { LongList } from '#/kit/views/LongList';
import type { CustomerRecord } from '#/model/customer';
import type { UserRecord } from '#/model/user';
import styles from './CustomerCards.module.css';

export interface CustomerListProps {
  query: string;
  onSearch: (query: string) => void;
  /** Undefined until the customers are known. */
  results: readonly CustomerRecord[] | undefined;
  figures: CustomerFigures;
  now: Date;
  business: UserRecord;
  canAdd: boolean;
}

/** The phone's list. The search stays in reach while the cards scroll below it. */
export function CustomerCards({ query, onSearch, results, canAdd, ...row }: CustomerListProps) {
  const scrollArea = useScrollArea();
  const top = useRef<HTMLDivElement>(null);

  // The best match stands first, not where the old list had been left. Only once the new rows are there: measuring
  // them moves the page.
  useLayoutEffect(() => {
    const area = scrollArea.current;
    if (area && area.scrollTop > top.current!.offsetTop) area.scrollTop = top.current!.offsetTop;
  }, [query, scrollArea]);

  return (
    <div ref={top} className={styles.body}>
      <div className={styles.statusBar} />
      <div className={styles.search}>
        <CustomerSearchField value={query} onChanged={onSearch} resultCount={results?.length} />
      </div>
      {!results && <CustomersNotLoaded />}
      {results?.length === 0 && <NoCustomers searched={query.trim()} canAdd={canAdd} />}
      {results && results.length > 0 && (
        <LongList items={results} rowHeight={customerCardHeight} gap={10}>
          {(customer) => <CustomerCard customer={customer} {...row} />}
        </LongList>
      )}
    </div>
  );
}
