import { memo } from 'react';
import type { CustomerRowProps } from '#/customers/list/CustomerCard';
import { addressFirstPart, customerRowFacts } from '#/customers/list/customerRowFacts';
import { ListRow } from '#/kit/views/ListRow';
import { NameAvatar } from '#/kit/views/NameAvatar';
import { customerDisplayName } from '#/model/customer';
import styles from './CustomerListRow.module.css';

interface CustomerListRowProps extends CustomerRowProps {
  selected: boolean;
  onTap: (customerId: string) => void;
}

/** Beside the open customer on a wide screen. */
export const CustomerListRow = memo(function CustomerListRow(row: CustomerListRowProps) {
  const { customer, figures, now, business, selected, onTap } = row;
  const facts = customerRowFacts(customer, figures, { now, business });
  const place = addressFirstPart(customer.adres);
  return (
    <ListRow
      isShort
      isCurrent={selected}
      leading={<NameAvatar name={customer.ad} radius={24} />}
      title={customerDisplayName(customer)}
      detail={
        <>
          {place}
          {facts.map(({ text, tone }, index) => (
            <span key={text}>
              {(place || index > 0) && '\u00a0· '}
              <span className={tone === 'uyari' ? styles.warning : styles.fact}>{text}</span>
            </span>
          ))}
        </>
      }
      onTap={() => onTap(customer.id)}
    />
  );
});
