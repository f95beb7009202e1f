/*
 * Builds the home page of the day from live session records, the viewer's rights and the current
 * time. Appointments are split by dayOverview into today, tomorrow, the current job and unclosed
 * ones, and the cards below draw from that one result. Until both appointments and customers are
 * there, the body shows a loading view, or an error view if a read has failed. After that, the
 * kind of business, the rights and the viewer's role decide which cards appear. Reminders stand in
 * a second column on a wide layout and below the rest on a narrow one.
 */
import Button from '@mui/material/Button';
import { lazy, Suspense, useMemo } from 'react';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { RecordsNotLoadedView } from '#/account/RecordsNotLoadedView';
import { useDoneSteps } from '#/app/firstSteps/useDoneSteps';
import { DaySummaryCard } from '#/app/today/DaySummaryCard';
import { DayVisits } from '#/app/today/DayVisits';
import { dayOverview, seesTheDay, worksInDepot } from '#/app/today/day';
import { dayKeyFigures, daySentence, greetingWithFirstName } from '#/app/today/dayTexts';
import type { DueRecords } from '#/app/today/due/dueRecords';
import { useDueRecords } from '#/app/today/due/useDueRecords';
import { MenuCard } from '#/app/today/MenuCard';
import { unclosedJobsPage } from '#/app/today/pages';
import { Reminders } from '#/app/today/Reminders';
import { showFirstStepsWelcome } from '#/app/today/showFirstStepsWelcome';
import { UnclosedJobsCard } from '#/app/today/UnclosedJobsCard';
import { WaitingRows } from '#/app/today/WaitingRows';
import { openAppointment } from '#/customers/appointments/openAppointment';
import { customerEditorPage } from '#/customers/pages';
import { SearchLauncher } from '#/customers/search/SearchLauncher';
import { useLive } from '#/data/useLive';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { pageWidths } from '#/kit/frames/PageScaffold';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { HomeWelcome } from '#/kit/pages/homeAdditions';
import { pushScreen } from '#/kit/pages/pageStack';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { useNow } from '#/kit/useNow';
import { HomeHeroHeader } from '#/kit/views/HomeHeroHeader';
import { LoadErrorNotice } from '#/kit/views/LoadErrorNotice';
import { LoadingView } from '#/kit/views/LoadingView';
import { NavigationCard } from '#/kit/views/NavigationCard';
import { dueRecurringExpenses } from '#/model/recurringExpense';
import { currentActorName } from '#/model/rights';
import { businessDisplayName, isEmployeeUser } from '#/model/user';
import { NotificationsOffBanner } from '#/notify/NotificationsOffBanner';
import IconBuild from '~icons/ic/outline-build';
import IconCar from '~icons/ic/outline-directions-car';
import IconPersonAdd from '~icons/ic/outline-person-add-alt';
import styles from './DayHomePage.module.css';

// Only the depot's people need it.
const DepotRequests = lazy(() =>
  import('#/app/today/DepotRequests').then((module) => ({ default: module.DepotRequests })),
);

// Only who sells beside the books has meetings here.
const TodaysMeetings = lazy(() =>
  import('#/app/today/sales/TodaysMeetings').then((module) => ({ default: module.TodaysMeetings })),
);
/** Each finds among them what is his: the books, and what he sells beside them. */
const ofTeam = [
  'onaySonucu',
  'yarimSatis',
  'musteriOnayi',
  'donus',
  'sozlesme',
  'gorusme',
  'isBaslangici',
  'tutar',
  'nakit',
  'iade',
  'sayim',
] as const;

/** "Bugün": what the day holds, and what needs somebody today. */
export function DayHomePage() {
  const session = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const rights = useRights();
  const isWide = useIsWideLayout();
  // The split of the day, the due expenses, the greeting and the cards that take a time share this
  // one value, so they can't disagree about which day it is.
  const now = useNow();
  // Undefined means not loaded yet, which is something other than an empty list: the body waits
  // for appointments and customers, while an empty list already counts as an answer.
  const appointments = useLive(session.openAppointments);
  const customers = useLive(session.customers);
  // The lengths of these two lists are read without a check, so both have to be arrays from the
  // start, unlike appointments and customers.
  const requests = useLive(session.openMaterialRequests);
  const corrections = useLive(session.correctionRequests);
  const recurring = useLive(session.recurringExpenses);
  const problem = useLive(session.readErrorBanner);
  // Called for employees too, because React needs the same hooks in the same order on each render.
  // Their result is dropped below instead.
  const dueRecords = useDueRecords();

  // A new object on each render, so the memo below names person and business in its dependencies;
  // with viewer there it would compute anew each time.
  const viewer = { person, business };
  const isEmployee = isEmployeeUser(person);
  // Customers are called by the owner.
  const due: DueRecords = isEmployee ? {} : dueRecords;
  // Decides on the key figures, the card of the current job and the list of visits. Somebody
  // without a planned day who doesn't work in the depot either gets the menu card in their place.
  const planned = seesTheDay(viewer);
  const day = useMemo(
    () => appointments && dayOverview(appointments, { person, business }, now),
    [appointments, person, business, now],
  );
  // Recurring expenses that haven't loaded count as none, so they hold nothing back: the page
  // stands without them and the reminders follow once they arrive.
  const expenses = useMemo(() => dueRecurringExpenses(recurring ?? [], now), [recurring, now]);
  // The welcome further needs loaded customers and a computed day, since its decision rests on
  // their counts. A list still on its way would otherwise look like a business with no customers.
  const firstSteps = useDoneSteps(person.id, now);
  // Without its card the welcome would be an empty page.
  const isBeginning =
    !firstSteps.isHidden &&
    customers !== undefined &&
    day !== undefined &&
    showFirstStepsWelcome(viewer, { customers: customers.length, visits: day.today.length }, now);
  // A missing list and an empty one both count as nothing. With two payments due and the rest
  // empty this is true; for an employee, whose due is an empty object, expenses alone can make it
  // true.
  const reminds = [expenses, due.maintenance, due.warranties, due.payments].some((list) => list?.length);
  // Header and body get the same width so that their edges line up. The wide measure goes with the
  // two columns below, which hang on the same condition; without reminders the second column would
  // stand empty.
  const maxWidth = isWide && reminds ? pageWidths.pano : pageWidths.liste;
  // Undefined for those who may not sell, which hides both ways of adding a customer. For the
  // others isWide picks one of the two: the button in the header or the floating one.
  const addCustomer = rights.canSell ? () => pushScreen(customerEditorPage, {}) : undefined;
  // Greets an employee by name and passes an empty name for anybody else. The sentence gets
  // requests and corrections as one number, so two requests and one correction count as three.
  const heading = isBeginning
    ? { title: 'Hoş geldin', subtitle: 'Dört adımda hazırsın.' }
    : {
        title: greetingWithFirstName(now, isEmployee ? currentActorName(person, business) : ''),
        subtitle: day ? daySentence(viewer, day, requests.length + corrections.length) : 'Günün yükleniyor…',
      };

  // A read problem shows in two ways: with day or customers missing it takes the whole body, but
  // once both are there the records stay visible under a notice that offers to try again.
  return (
    <>
      <HomeHeroHeader
        name={businessDisplayName(business)}
        logo={business.logo}
        {...heading}
        keyFigures={planned && !isBeginning ? dayKeyFigures(day, isEmployee ? undefined : due) : []}
        trailing={
          isWide &&
          addCustomer && (
            <Button variant="contained" startIcon={<IconPersonAdd />} onClick={addCustomer}>
              Müşteri ekle
            </Button>
          )
        }
        maxWidth={maxWidth}
        now={now}
      />
      <div className={styles.body}>
        <PageWidthBox maxWidth={maxWidth}>
          {!(day && customers) && (problem ? <RecordsNotLoadedView /> : <LoadingView />)}
          {day && customers && (
            <div className={isWide && reminds ? styles.columns : styles.blocks}>
              <div className={styles.blocks}>
                {problem && <LoadErrorNotice onReload={() => session.retryFailedSubscriptions()} />}
                <NotificationsOffBanner />
                <UnclosedJobsCard
                  jobs={day.unclosed}
                  now={now}
                  onSeeAll={() => pushScreen(unclosedJobsPage)}
                />
                {!isWide && !isBeginning && rights.seesCustomers && (
                  <SearchLauncher hint="Müşteri, telefon, iş, teklif ara" />
                )}
                <HomeWelcome />
                {!business.isletme && <WaitingRows kinds={['sunucu', 'musteriOnayi', 'donus', 'sayim']} />}
                {business.isletme && rights.usesCashDesk && <DaySummaryCard expenses={expenses} now={now} />}
                {business.isletme && <WaitingRows kinds={ofTeam} />}
                {business.isletme && rights.canSell && (
                  <Suspense fallback={null}>
                    <TodaysMeetings now={now} />
                  </Suspense>
                )}
                {worksInDepot(viewer) && (
                  <Suspense fallback={<LoadingView />}>
                    <DepotRequests />
                  </Suspense>
                )}
                {planned && day.current && (
                  <NavigationCard
                    icon={day.current.durum === 'yolda' ? IconCar : IconBuild}
                    title={day.current.durum === 'yolda' ? 'Yoldasın' : 'İştesin'}
                    subtitle={joinNonBlankWithDot([day.current.musteriAd, day.current.aciklama])}
                    onTap={() => openAppointment(day.current!, person, business)}
                  />
                )}
                {planned && !isBeginning && <DayVisits day={day} now={now} />}
                {!planned && !worksInDepot(viewer) && <MenuCard />}
              </div>
              {reminds && <Reminders due={due} expenses={expenses} now={now} />}
            </div>
          )}
        </PageWidthBox>
      </div>
      {!isWide && addCustomer && (
        <FloatingAction icon={IconPersonAdd} label="Müşteri ekle" onPressed={addCustomer} />
      )}
    </>
  );
}
