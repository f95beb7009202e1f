import { memo } from 'react';
import type { CustomerFigures } from '#/customers/list/customerFigures';
import { customerRowFacts } from '#/customers/list/customerRowFacts';
import { customerPage } from '#/customers/pages';
import { callPhone, openWhatsAppChat } from '#/kit/outside/outside';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatPhoneTr } from '#/kit/text/phones';
import { NameAvatar } from '#/kit/views/NameAvatar';
import { StatusNote } from '#/kit/views/StatusNote';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import type { UserRecord } from '#/model/user';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import IconPlace from '~icons/ic/outline-place';
import styles from './CustomerCard.module.css';

export interface CustomerRowProps {
  customer: CustomerRecord;
  figures: CustomerFigures;
  now: Date;
  business: UserRecord;
}

/** A customer in the phone's list, with the two things that are done most: calling and writing to him. */
export const CustomerCard = memo(function CustomerCard({
  customer,
  figures,
  now,
  business,
}: CustomerRowProps) {
  const { id, tel, adres } = customer;
  const name = customerDisplayName(customer);
  const facts = customerRowFacts(customer, figures, { now, business });
  return (
    <div className={styles.card}>
      <button
        type="button"
        className={styles.open}
        onClick={() => pushScreen(customerPage, { customerId: id })}
      >
        <NameAvatar name={customer.ad} radius={24} />
        <span className={styles.texts}>
          <span className={styles.name}>{name}</span>
          {tel && (
            <span className={styles.line}>
              <IconCall className={styles.icon} aria-hidden />
              {formatPhoneTr(tel)}
            </span>
          )}
          {adres && (
            <span className={styles.line}>
              <IconPlace className={styles.icon} aria-hidden />
              <span className={styles.address}>{adres}</span>
            </span>
          )}
          {facts.length > 0 && (
            <span className={styles.facts}>
              {facts.map(({ text, tone }) => (
                <StatusNote key={text} tone={tone}>
                  {text}
                </StatusNote>
              ))}
            </span>
          )}
        </span>
      </button>
      {tel && (
        <div className={styles.contact}>
          <button type="button" aria-label={`${name}: ara`} onClick={() => callPhone(tel)}>
            <IconCall aria-hidden />
            Ara
          </button>
          <button type="button" aria-label={`${name}: WhatsApp`} onClick={() => openWhatsAppChat(tel)}>
            <IconChat aria-hidden />
            WhatsApp
          </button>
        </div>
      )}
    </div>
  );
});

/** Close to what the card will measure, so that the list needn't jump. */
export const customerCardHeight = ({ tel, adres }: CustomerRecord) =>
  28 + 24 + (tel ? 23 + 56 : 0) + (adres ? 23 : 0) + 30;
