import type { ReactNode } from 'react';
import { customerSinceText } from '#/customers/card/customerSinceText';
import { launchExternalUrl } from '#/kit/outside/outside';
import { buildMapsSearchLink, formatPhoneTr } from '#/kit/text/phones';
import { NameAvatar } from '#/kit/views/NameAvatar';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import IconDirections from '~icons/ic/outline-directions';
import styles from './CustomerHeader.module.css';

interface CustomerHeaderProps {
  customer: CustomerRecord;
  /** "" where it isn't to be seen. */
  salesperson: string;
  today: Date;
  actions?: ReactNode;
}

export function CustomerHeader({ customer, salesperson, today, actions }: CustomerHeaderProps) {
  const { ad, tel, adres, isletme, olusturma } = customer;
  return (
    <header className={styles.card}>
      <div className={styles.main}>
        <NameAvatar name={ad} radius={28} />
        <div className={styles.texts}>
          <h2 className={styles.name}>{customerDisplayName(customer)}</h2>
          {tel && <p className={styles.phone}>{formatPhoneTr(tel)}</p>}
          <p className={styles.detail}>
            {isletme ? 'İşletme' : 'Tüketici'} · {customerSinceText(olusturma, today)}
          </p>
          {salesperson && <p className={styles.detail}>Satışçı: {salesperson}</p>}
        </div>
        {actions && <div className={styles.actions}>{actions}</div>}
      </div>
      {adres && (
        <button
          type="button"
          className={styles.address}
          onClick={() => launchExternalUrl(buildMapsSearchLink(adres))}
        >
          <IconDirections aria-hidden />
          <span>{adres}</span>
        </button>
      )}
    </header>
  );
}
