import { useEffect, useMemo, useRef, useState } from 'react';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { useKeptForm } from '#/account/useKeptForm';
import { watchQuotes } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { customerDevices } from '#/model/device';
import type { QuoteRecord } from '#/model/quote';
import type { QuoteUnderEdit } from '#/model/quoteApproval';
import { type KnownCosts, quoteFigures } from '#/model/quoteFigures';
import { vatChoiceOf } from '#/model/user';
import { endedMeeting } from '#/quotes/editor/endedMeeting';
import {
  draftOf,
  formOfQuote,
  isSameQuoteForm,
  newQuoteForm,
  type QuoteForm,
} from '#/quotes/editor/quoteForm';
import type { QuoteEditorProps } from '#/quotes/pages';

/** The quote as it is being written, with all that its sections show and its save rests on. */
export function useQuoteEditor(opened: QuoteEditorProps) {
  const { customer, quote, isRevision = false } = opened;
  const session = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const { seesCosts } = useRights();
  const labourList = useLive(session.labourPrices);
  const stockCards = useLive(session.activeStockCards) ?? [];
  const quoteCosts = useLive(session.quoteCosts);
  const allDevices = useLive(session.devices);
  const devices = useMemo(() => customerDevices(allDevices ?? [], customer.id), [allDevices, customer.id]);
  const appointments = useLive(session.openAppointments) ?? [];
  const meeting = endedMeeting(opened, appointments, { person, business }, new Date());

  const [first] = useState(() => (quote ? formOfQuote(quote, customer, isRevision) : newQuoteForm(customer)));
  const [form, setForm] = useState(first);
  const change = (changes: Partial<QuoteForm>) => setForm((before) => ({ ...before, ...changes }));
  const isDirty = () => !isSameQuoteForm(form, first);
  const { musteriAd, followUpDays, ...over } = first;
  const record = quote ? `${quote.id}${isRevision ? '.revize' : ''}` : `yeni.${customer.id}`;
  useKeptForm(`teklif.${record}`, { first, form, isDirty, change, over: quote && over });
  const edit: QuoteUnderEdit = {
    draft: draftOf(form),
    person,
    business,
    labourList,
    stockCards,
    opened: quote ?? null,
    isRevision,
  };
  const costs: KnownCosts = {
    seesCosts,
    business,
    ofQuote: quote && quoteCosts.get(quote.id),
    stockCards,
  };

  return {
    customer,
    opened: quote,
    isRevision,
    meeting,
    form,
    change,
    isDirty,
    edit,
    figures: quoteFigures(edit.draft, business.isletme),
    costs,
    vatChoice: quote ? vatChoiceOf(quote, business) : business.fiyatKdv,
    devices,
    device: devices.find((one) => one.id === form.cihazId),
    earlierQuotes: useEarlierQuotes(),
  };
}
export type QuoteEditor = ReturnType<typeof useQuoteEditor>;

/** For the prices that were asked before. They arrive behind the first picture, and nothing is redrawn for them. */
function useEarlierQuotes() {
  const { repository } = useAppState();
  const quotes = useRef<readonly QuoteRecord[]>([]);
  useEffect(() => {
    const subscription = watchQuotes(repository).subscribe({
      next: (found) => {
        quotes.current = found;
      },
      error: (error) => console.error('Eski teklifler okunamadı: ', error),
    });
    return () => subscription.unsubscribe();
  }, [repository]);
  return quotes;
}
