import Button from '@mui/material/Button';
import { useMemo } from 'react';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { greetingWithFirstName } from '#/app/today/dayTexts';
import { ListCard } from '#/app/today/ListCard';
import { CardsSection } from '#/app/today/sales/CardsSection';
import { QuotesToAsk } from '#/app/today/sales/QuotesToAsk';
import { salesQuotes, salesRepDaySubtitle, salesVisits } from '#/app/today/sales/salesDay';
import { useNewVisit } from '#/app/today/useNewVisit';
import { WaitingRows } from '#/app/today/WaitingRows';
import { HeldCashCard } from '#/cash/handover/HeldCashCard';
import { AppointmentCard } from '#/customers/appointments/AppointmentCard';
import { pickCustomer } from '#/customers/choice/pickCustomer';
import { useLive } from '#/data/useLive';
import { appointmentCalendarPage } from '#/jobs/pages';
import { PageScaffold } from '#/kit/frames/PageScaffold';
import { HomeWelcome } from '#/kit/pages/homeAdditions';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { formatLira } from '#/kit/text/money';
import { useNow } from '#/kit/useNow';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { RetryView } from '#/kit/views/RetryView';
import { currentActorName } from '#/model/rights';
import { businessDisplayName, isEmployeeUser, isSalesRepresentative } from '#/model/user';
import { QuoteListTile } from '#/quotes/list/QuoteListTile';
import { quoteEditorPage } from '#/quotes/pages';
import { useQuotesAndSales } from '#/quotes/useQuotesAndSales';
import IconCalendar from '~icons/ic/outline-calendar-month';
import IconEvent from '~icons/ic/outline-event';
import IconAdd from '~icons/ic/round-add';
import styles from './SalesRepHomePage.module.css';

/** Whoever only sells has none of the depot's. */
const ofSellers = [
  'onaySonucu',
  'yarimSatis',
  'musteriOnayi',
  'sozlesme',
  'gorusme',
  'talep',
  'duzeltme',
  'satinAlma',
  'sayim',
] as const;

/** The day of whoever sells. */
export function SalesRepHomePage() {
  const session = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const { canSell } = useRights();
  const page = usePage();
  const now = useNow();
  const newVisit = useNewVisit();
  const appointments = useLive(session.openAppointments);
  const salesWaiting = useLive(session.salesAwaitingAppointment);
  const { quotes: found, isWhole, error, retry } = useQuotesAndSales();
  const customers = useLive(session.customers);
  const quotes = useMemo(
    () => found && salesQuotes(found, { person, business, customers }, now),
    [found, person, business, customers, now],
  );
  const figures = isWhole ? quotes : undefined;
  const visits = useMemo(
    () => appointments && salesVisits(appointments, business, now),
    [appointments, business, now],
  );
  const isAlone = isSalesRepresentative(business);

  async function writeQuote() {
    const customer = await pickCustomer();
    if (customer && page.isOpen()) void pushScreen(quoteEditorPage, { customer });
  }

  return (
    <PageScaffold
      eyebrow={businessDisplayName(business)}
      title={greetingWithFirstName(
        now,
        isEmployeeUser(person) ? currentActorName(person, business) : business.yetkiliAdi,
      )}
      subtitle={salesRepDaySubtitle(now, visits?.meetings.length)}
      keyFigures={[
        {
          label: figures ? `Açık teklif · ${figures.openCount} teklif` : 'Açık teklif',
          value: figures && formatLira(figures.openTotal),
        },
        { label: 'Dönüş bekleyen', value: figures?.toAsk.length },
      ]}
      action={
        canSell
          ? { label: 'Yeni teklif', icon: IconAdd, onPressed: writeQuote }
          : { label: 'Görüşme ekle', icon: IconEvent, onPressed: newVisit.start }
      }
    >
      <div className={styles.sections}>
        <HomeWelcome />
        <HeldCashCard />
        {!quotes && error !== undefined && (
          <RetryView
            title="Teklifler yüklenemedi"
            message="İnternet bağlantını kontrol edip yeniden dene."
            onRetry={retry}
          />
        )}
        <WaitingRows kinds={ofSellers} />
        {quotes && <QuotesToAsk quotes={quotes.toAsk} />}
        <CardsSection
          title={visits ? `Bugünkü görüşmeler · ${visits.meetings.length}` : 'Bugünkü görüşmeler'}
          trailing={
            canSell && (
              <Button startIcon={<IconAdd />} onClick={newVisit.start}>
                Görüşme ekle
              </Button>
            )
          }
        >
          {!visits && <LoadingView />}
          {visits?.meetings.length === 0 && (
            <IconNoticeRow
              icon={IconEvent}
              message={'Bugün görüşme yok. "Görüşme ekle" ile müşteriyle görüşme günü belirle.'}
            />
          )}
          {visits?.meetings.map((visit) => (
            <AppointmentCard key={visit.id} appointment={visit} />
          ))}
        </CardsSection>
        <Button
          className={styles.calendar}
          startIcon={<IconCalendar />}
          onClick={() => pushScreen(appointmentCalendarPage)}
        >
          Takvim
        </Button>
        {visits && visits.jobs.length > 0 && (
          <CardsSection title={`Müşterilerinin bugünkü işleri · ${visits.jobs.length}`}>
            {visits.jobs.map((visit) => (
              <AppointmentCard key={visit.id} appointment={visit} />
            ))}
          </CardsSection>
        )}
        {visits && visits.upcoming.length > 0 && (
          <CardsSection title={isAlone ? 'Yaklaşan görüşmeler' : 'Yaklaşan görüşme ve işler'}>
            {visits.upcoming.map((visit) => (
              <AppointmentCard key={visit.id} appointment={visit} showsDate />
            ))}
          </CardsSection>
        )}
        {!isAlone && salesWaiting.length > 0 && (
          <ListCard title="İş günü bekleyen satışlar" count={salesWaiting.length}>
            {salesWaiting.map((quote) => (
              <QuoteListTile key={quote.id} quote={quote} now={now} />
            ))}
          </ListCard>
        )}
        {quotes && quotes.unpaid.length > 0 && (
          <ListCard
            title={figures ? `Tahsil edilecek · ${formatLira(figures.unpaidTotal)}` : 'Tahsil edilecek'}
          >
            {quotes.unpaid.map((quote) => (
              <QuoteListTile key={quote.id} quote={quote} now={now} />
            ))}
          </ListCard>
        )}
      </div>
    </PageScaffold>
  );
}
