import { customerOf } from '#/account/customerOf';
import type { SessionState } from '#/account/SessionState';
import { soon } from '#/data/soon';
import { appointmentEditorPage, appointmentPage, type NewVisit } from '#/jobs/pages';
import { ask } from '#/kit/dialogs/ask';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { pushScreen } from '#/kit/pages/pageStack';
import { distinctTexts } from '#/kit/text/distinctTexts';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { isSignedByCustomer, type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { plansWork } from '#/model/rights';
import { quotePage } from '#/quotes/pages';

type Session = Pick<SessionState, 'customers' | 'repository'>;

export async function changeAppointment(
  session: Session,
  appointment: AppointmentRecord,
  initialDay?: Date,
): Promise<void> {
  const customer = await customerOf(session, appointment.musteriId);
  void (customer
    ? pushScreen(appointmentEditorPage, { customer, appointment, ...(initialDay && { initialDay }) })
    : pushScreen(appointmentPage, { appointmentId: appointment.id }));
}

/** A sale gets its work day; one whose customer can't be read is shown instead. */
export async function planSale(session: Session, quote: QuoteRecord) {
  const customer = await customerOf(session, quote.musteriId);
  return customer
    ? pushScreen(appointmentEditorPage, { customer, quote })
    : pushScreen(quotePage, { quoteId: quote.id });
}

/**
 * Whoever has bought something and asks for a day mostly means that: a visit without its sale sends a technician
 * without the goods. Sales staff only arrange meetings.
 */
export async function giveAppointment(
  session: Pick<SessionState, 'salesAwaitingAppointment' | 'sentQuotes' | 'currentUser' | 'business'>,
  visit: NewVisit,
): Promise<void> {
  const actor = { person: session.currentUser.value, business: session.business.value };
  const sales = plansWork(actor) ? await salesWithoutDay(session, visit.customer.id) : [];
  const meant = sales.length > 0 ? await askForWhichSale(sales) : 'other';
  if (!meant) return;
  const { device, ...forSale } = visit;
  void pushScreen(appointmentEditorPage, meant === 'other' ? visit : { ...forSale, quote: meant });
}

async function salesWithoutDay(
  { salesAwaitingAppointment, sentQuotes }: Pick<SessionState, 'salesAwaitingAppointment' | 'sentQuotes'>,
  customerId: string,
): Promise<QuoteRecord[]> {
  const lists = Promise.all([soon(salesAwaitingAppointment), soon(sentQuotes)]);
  const areHere = salesAwaitingAppointment.hasArrived && sentQuotes.hasArrived;
  const [sold, sent] = await (areHere ? lists : whileBusy('Bakılıyor…', lists));
  // Who has said yes on the offer's link waits for his day, too.
  return [...sold, ...sent.filter(isSignedByCustomer)].filter((one) => one.musteriId === customerId);
}

function askForWhichSale(sales: readonly QuoteRecord[]): Promise<QuoteRecord | 'other' | undefined> {
  const lines = sales.map((one) =>
    joinNonBlankWithDot([quoteNumberLabel(one), one.aciklama, formatLira(quoteNetTotal(one))]),
  );
  const buttons = distinctTexts(sales.map((one) => `${quoteNumberLabel(one)} için`));
  return ask<QuoteRecord | 'other'>({
    title: 'İş günü bekleyen satışı var',
    text: [...lines, `Bu randevu ${sales.length > 1 ? 'bunlardan biri' : 'onun'} için mi?`].join('\n'),
    answers: {
      'Başka iş için': 'other',
      ...Object.fromEntries(buttons.map((label, i) => [label, sales[i]!])),
    },
    // None of several sales is the likelier one.
    last: { variant: sales.length > 1 ? 'text' : 'contained' },
  });
}

/** The work that follows a survey. */
export async function openFollowUpJobEditor(session: Session, survey: AppointmentRecord) {
  const customer = await customerOf(session, survey.musteriId);
  return customer
    ? pushScreen(appointmentEditorPage, { customer, sourceVisit: survey })
    : pushScreen(appointmentPage, { appointmentId: survey.id });
}
