/*
 * Draws the card beside the search results: the marked record's essentials and buttons for the
 * likely next steps. The texts come from buildRecordPreview, which gets the search lists plus the
 * open jobs and the user's rights; the buttons come from useActions, which decides by kind of
 * record, rights and known customer. Opening the record itself is left to the caller's onOpen,
 * while steps that lead to another page close the search first.
 */
import Button from '@mui/material/Button';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { visitKindFor } from '#/customers/card/customerVisits';
import { customerPage } from '#/customers/pages';
import { buildRecordPreview } from '#/customers/search/buildRecordPreview';
import type { Searched, SearchResult } from '#/customers/search/globalSearchResults';
import { kindIcons } from '#/customers/search/kindIcons';
import { useLive } from '#/data/useLive';
import { giveAppointment } from '#/jobs/pages';
import { callPhone, openWhatsAppChat } from '#/kit/outside/outside';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { IconBadge } from '#/kit/views/IconBadge';
import { NameAvatar } from '#/kit/views/NameAvatar';
import { StatTileRow } from '#/kit/views/StatTileRow';
import { StatusNote } from '#/kit/views/StatusNote';
import { findCustomerById } from '#/model/customer';
import { quoteEditorPage } from '#/quotes/pages';
import styles from './RecordPreviewCard.module.css';

interface RecordPreviewCardProps {
  result: SearchResult;
  searched: Searched;
  onOpen: (result: SearchResult) => void;
}

/** The essentials of what is marked, and what one would do next, without leaving the search. */
export function RecordPreviewCard({ result, searched, onOpen }: RecordPreviewCardProps) {
  // Undefined until read; the empty list lets the card appear meanwhile, with the debts of jobs
  // not yet counted.
  const receivableJobs = useLive(useAppState().receivableJobs) ?? [];
  const sources = { ...searched, receivableJobs, rights: useRights() };
  const preview = buildRecordPreview(result, sources, new Date());
  // The first action is there for each kind and becomes the filled button; the rest are outlined.
  const [open, ...others] = useActions(result, searched, onOpen);
  return (
    <article className={styles.card}>
      <header className={styles.head}>
        {result.kind === 'musteri' ? (
          <NameAvatar name={result.record.ad} radius={26} />
        ) : (
          <IconBadge icon={kindIcons[result.kind]} />
        )}
        <div className={styles.names}>
          <h2 className={styles.title}>{preview.title}</h2>
          <p className={styles.subtitle}>{preview.subtitle}</p>
        </div>
        {preview.status && <StatusNote tone={preview.status.tone}>{preview.status.text}</StatusNote>}
      </header>
      {preview.facts.length > 0 && <StatTileRow tiles={preview.facts} />}
      {preview.sections.map(({ heading, rows }) => (
        <section key={heading}>
          <h3 className={styles.heading}>{heading}</h3>
          {rows.map(({ text, detail }, index) => (
            <div key={index} className={styles.row}>
              <span className={styles.text}>{text}</span>
              {detail && <span className={styles.detail}>{detail}</span>}
            </div>
          ))}
        </section>
      ))}
      <div className={styles.actions}>
        {open && (
          <Button variant="contained" onClick={open.run}>
            {open.label}
          </Button>
        )}
        {others.map(({ label, run }) => (
          <Button key={label} variant="outlined" onClick={run}>
            {label}
          </Button>
        ))}
      </div>
    </article>
  );
}

/**
 * The result of run is ignored, so it may return a promise or nothing.
 */
interface Action {
  label: string;
  run: () => unknown;
}

const openLabels = { musteri: 'Kartı aç', cihaz: 'Müşteri kartı', is: 'İşi aç', teklif: 'Teklifi aç' };

/**
 * Builds the buttons in the order they are shown. Labels serve as React keys, so no two actions of
 * one record may share a label.
 */
function useActions(result: SearchResult, { customers }: Searched, onOpen: (one: SearchResult) => void) {
  const session = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const { canSell } = useRights();
  const page = usePage();
  const { kind, record } = result;
  // Undefined if the record's customer is not among the loaded ones; the steps that need him are
  // then left out.
  const customer = kind === 'musteri' ? record : findCustomerById(customers, record.musteriId);
  /** The search has done its work when another page opens. */
  const leaveTo = (label: string, show: () => unknown): Action => ({
    label,
    // Closes before it shows, so that the new page doesn't open on top of the search.
    run: () => {
      page.close();
      show();
    },
  });

  const actions: Action[] = [{ label: openLabels[kind], run: () => onOpen(result) }];
  // Without a kind of visit for this customer, person and business there is no appointment button.
  const visitKind = customer && visitKindFor(customer, person, business);
  // A job's own number goes first, as it may differ from the customer's. A blank one trims to an
  // empty string, and the || then falls through to the customer's number.
  const phone = kind === 'is' ? record.musteriTel.trim() || customer?.tel : customer?.tel;
  // Calls and chats lead out of the app, so they leave the search open.
  if (kind === 'musteri' && phone) {
    actions.push(
      { label: 'Ara', run: () => callPhone(phone) },
      { label: 'WhatsApp', run: () => openWhatsAppChat(phone) },
    );
  }
  if (kind === 'is' && phone) actions.push({ label: 'Müşteriyi ara', run: () => callPhone(phone) });
  // Devices are left out because their first button already bears this label and opens the
  // customer's card; a second one would repeat the key.
  if (customer && (kind === 'is' || kind === 'teklif')) {
    actions.push(leaveTo('Müşteri kartı', () => pushScreen(customerPage, { customerId: customer.id })));
  }
  // From a device, the appointment is given for that device; from a customer, for none in
  // particular.
  if (visitKind && (kind === 'musteri' || kind === 'cihaz')) {
    const device = kind === 'cihaz' ? { device: record } : {};
    actions.push(
      leaveTo(visitKind === 'gorusme' ? 'Görüşme ekle' : 'Randevu ver', () =>
        giveAppointment(session, { customer, ...device }),
      ),
    );
  }
  // Here the record is itself the customer, so the quote starts with him filled in.
  if (kind === 'musteri' && canSell) {
    actions.push(leaveTo('Teklif hazırla', () => pushScreen(quoteEditorPage, { customer: record })));
  }
  return actions;
}
