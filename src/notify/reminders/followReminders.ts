import { combineLatest, debounceTime, first, Subscription, startWith, switchMap } from 'rxjs';
import type { SessionState } from '#/account/SessionState';
import { storeLine } from '#/data/line/StoreLine';
import { watchQuotes } from '#/data/quoteQueries';
import { returnsToForeground } from '#/data/returnsToForeground';
import { customerDisplayName } from '#/model/customer';
import { followsQuote } from '#/model/quoteLists';
import { canSeeAppointment, computeUserRights } from '#/model/rights';
import { isEmployeeUser, isSalesRepresentative } from '#/model/user';
import { type DailyWork, dailyReminderIds, dailyReminders } from '#/notify/reminders/dailyReminders';
import { quoteReminderIds, quoteReminders } from '#/notify/reminders/quoteReminders';
import { replaceReminders } from '#/notify/reminders/replaceReminders';

/** Lists change in bursts, such as after a start. */
const pause = 2_000;

/** Keeps the phone's reminders in step with the records, until the returned function is called. */
export function followReminders(session: SessionState): () => void {
  const following = new Subscription();
  following.add(
    combineLatest([
      session.openAppointments,
      session.ownJobs,
      session.devices,
      session.customers,
      session.receivableJobs,
      session.warrantyEndingJobs,
      session.recurringExpenses,
      session.teamMembers,
      session.business,
      session.currentUser,
      // The days move on also while no list changes.
      returnsToForeground.pipe(startWith(undefined)),
    ])
      .pipe(debounceTime(pause))
      .subscribe(() => {
        const work = dailyWorkOf(session);
        if (!work) return;
        const planned = dailyReminders(work, new Date());
        void replaceReminders(dailyReminderIds, planned, 'Bildirim planlanamadı: ');
      }),
  );
  if (followsQuotes(session)) {
    following.add(
      // Hundreds of quotes, which nobody waits for: first what the pages show.
      session.listsHaveAnswered
        .pipe(
          first(Boolean),
          switchMap(() => storeLine.inTurn({}, () => watchQuotes(session.repository))),
        )
        .subscribe({
          next: (quotes) => {
            const now = new Date();
            const viewer = {
              person: session.currentUser.value,
              business: session.business.value,
              customers: session.customers.value,
            };
            const planned = quoteReminders(
              quotes.filter((quote) => followsQuote(quote, viewer, now)),
              now,
            );
            void replaceReminders(quoteReminderIds, planned, 'Teklif dönüşleri planlanamadı: ');
          },
          error: (error) => console.warn('Teklif dönüşleri dinlenemedi: ', error),
        }),
    );
  }
  return () => {
    following.unsubscribe();
    // A run that is still planning ends first: the next person must not be told of these customers.
    void replaceReminders(dailyReminderIds, [], 'Hatırlatmalar geri alınamadı: ');
    void replaceReminders(quoteReminderIds, [], 'Hatırlatmalar geri alınamadı: ');
  };
}

/** Undefined until the records are known: planning without them would take earlier reminders back. */
export function dailyWorkOf(session: SessionState): DailyWork | undefined {
  const person = session.currentUser.value;
  const business = session.business.value;
  const rights = computeUserRights(person, business);
  const customers = session.customers.value ?? [];
  const byId = new Map(customers.map((one) => [one.id, one]));
  const customerName = (id: string) => {
    const customer = byId.get(id);
    return customer ? customerDisplayName(customer) : 'Müşteri';
  };
  if (rights.isTechnician) {
    const own = session.ownJobs.value;
    return own && { appointments: own.records, isTeam: false, customerName };
  }

  const appointments = session.openAppointments.value;
  if (!appointments || !session.devices.value) return undefined;
  const isEmployee = isEmployeeUser(person);
  const awaited = [
    ...(isEmployee ? [] : [session.customers, session.receivableJobs, session.warrantyEndingJobs]),
    ...(rights.usesCashDesk ? [session.recurringExpenses] : []),
  ];
  if (awaited.some(({ value }) => value === undefined)) return undefined;
  const isActive = ({ musteriId }: { musteriId: string }) => byId.get(musteriId)?.arsiv === false;
  return {
    appointments:
      business.isletme && rights.isSalesOnly
        ? []
        : appointments.filter((one) => canSeeAppointment(person, business, one)),
    isTeam: isEmployee
      ? business.isletme && rights.isOffice
      : business.isletme || session.teamMembers.value.length > 0,
    areMeetings: isSalesRepresentative(business),
    ...(!isEmployee && {
      devices: session.devices.value.filter(isActive),
      receivableJobs: session.receivableJobs.value ?? [],
      warrantyJobs: (session.warrantyEndingJobs.value ?? []).filter(isActive),
    }),
    ...(rights.usesCashDesk && { expenses: session.recurringExpenses.value ?? [] }),
    customerName,
  };
}

function followsQuotes({ business, currentUser }: SessionState): boolean {
  return computeUserRights(currentUser.value, business.value).usesQuotes;
}
