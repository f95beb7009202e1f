import { useState } from 'react';
import { CustomerDetailPage } from '#/customers/card/CustomerDetailPage';
import type { CustomerListProps } from '#/customers/list/CustomerCards';
import { CustomerListRow } from '#/customers/list/CustomerListRow';
import { CustomerSearchField } from '#/customers/list/CustomerSearchField';
import { CustomersNotLoaded } from '#/customers/list/CustomersNotLoaded';
import { NoCustomers } from '#/customers/list/NoCustomers';
import { ScrollArea } from '#/kit/pages/ScrollArea';
import { LongList } from '#/kit/views/LongList';
import styles from './CustomerBoard.module.css';

/** The wide screen's list, with the chosen customer beside it. */
export function CustomerBoard({ query, onSearch, results, canAdd, ...row }: CustomerListProps) {
  const [chosen, setChosen] = useState('');
  const selected = results?.find((one) => one.id === chosen)?.id ?? results?.[0]?.id;
  return (
    <div className={styles.board}>
      <section className={styles.list} aria-label="Müşteri listesi">
        <div className={styles.search}>
          <CustomerSearchField value={query} onChanged={onSearch} resultCount={results?.length} />
        </div>
        <div className={styles.rows}>
          <ScrollArea>
            {!results && <CustomersNotLoaded />}
            {results?.length === 0 && (
              <NoCustomers searched={query.trim()} canAdd={canAdd} isSalesRep={row.isSalesRep} />
            )}
            {results && results.length > 0 && (
              <LongList items={results} rowHeight={72}>
                {(customer) => (
                  <CustomerListRow
                    customer={customer}
                    {...row}
                    selected={customer.id === selected}
                    onTap={setChosen}
                  />
                )}
              </LongList>
            )}
          </ScrollArea>
        </div>
      </section>
      <section className={styles.customer} aria-label="Seçilen müşteri">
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
