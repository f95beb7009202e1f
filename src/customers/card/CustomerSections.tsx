import { useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { AppointmentsSection } from '#/customers/card/AppointmentsSection';
import { BalanceActions } from '#/customers/card/BalanceActions';
import { BalanceCard } from '#/customers/card/BalanceCard';
import { CustomerActions } from '#/customers/card/CustomerActions';
import { CallWhatsAppButtons, CustomerQuickActions } from '#/customers/card/CustomerContact';
import { CustomerHeader } from '#/customers/card/CustomerHeader';
import { customerBalance, representativeBalance } from '#/customers/card/customerBalance';
import { customerNotices } from '#/customers/card/customerNotices';
import { DevicesSection } from '#/customers/card/DevicesSection';
import { EarlierMeetings } from '#/customers/card/EarlierMeetings';
import { JobsSection } from '#/customers/card/JobsSection';
import { MaintenanceContractsSection } from '#/customers/card/MaintenanceContractsSection';
import { QuotesSection } from '#/customers/card/QuotesSection';
import { useCustomerRecords } from '#/customers/card/useCustomerRecords';
import type { CustomerTask } from '#/customers/card/useCustomerTasks';
import { PageColumn } from '#/kit/frames/PageColumn';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { useNow } from '#/kit/useNow';
import { Note } from '#/kit/views/Note';
import type { StatTile } from '#/kit/views/StatTileRow';
import type { CustomerRecord } from '#/model/customer';
import { isSalesRepresentative } from '#/model/user';
import styles from './CustomerSections.module.css';

interface CustomerSectionsProps {
  customer: CustomerRecord;
  embedded: boolean;
  tasks: CustomerTask[];
}

export function CustomerSections({ customer, embedded, tasks }: CustomerSectionsProps) {
  const business = useBusiness();
  const { canSell, isOffice, isSalesOnly, seesJobs, usesCashDesk } = useRights();
  const isSalesRep = isSalesRepresentative(useCurrentUser());
  const isWide = useIsWideLayout();
  const now = useNow();
  const { jobs, visits, quotes, isComplete } = useCustomerRecords(customer.id);
  const showsSalesperson = business.isletme && !isSalesOnly;
  const balance = isSalesRep
    ? quotes.value && representativeBalance(quotes.value)
    : jobs.value && customerBalance(jobs.value, quotes.value ?? [], business.isletme);

  return (
    <PageColumn>
      <CustomerHeader
        customer={customer}
        salesperson={showsSalesperson ? (business.ekip[customer.satisciUid]?.ad ?? '') : ''}
        today={now}
        actions={embedded && <CustomerActions customer={customer} />}
      />
      {embedded || isWide ? (
        <CustomerQuickActions customer={customer} tasks={tasks} />
      ) : (
        <CallWhatsAppButtons customer={customer} />
      )}
      {customerNotices(customer, business).map((notice) => (
        <Note key={notice}>{notice}</Note>
      ))}
      {balance && (
        <BalanceCard
          tiles={isSalesRep ? balance.tiles : knownTiles(balance.tiles, isComplete)}
          note={balance.note}
          actions={<BalanceActions customer={customer} balance={balance} />}
        />
      )}
      {isOffice && !isSalesRep && <DevicesSection customerId={customer.id} now={now} />}
      <AppointmentsSection customer={customer} now={now} />
      {canSell && <EarlierMeetings customerId={customer.id} now={now} />}
      {seesJobs && !isSalesRep && (
        <JobsSection
          customer={customer}
          jobs={jobs}
          visits={visits}
          isComplete={isComplete}
          now={now}
          offersDebt={!balance}
        />
      )}
      <QuotesSection quotes={quotes} now={now} />
      {(isOffice || usesCashDesk) && !isSalesRep && (
        <MaintenanceContractsSection customer={customer} now={now} />
      )}
      {customer.not && (
        <section>
          <SectionHeading title="Notlar" />
          <p className={styles.note}>{customer.not}</p>
        </section>
      )}
    </PageColumn>
  );
}

/** What is owed is always on the phone; what was ever earned only with a line. Until that is known its room is kept. */
function knownTiles(tiles: StatTile[], isComplete: boolean | undefined): StatTile[] {
  if (isComplete) return tiles;
  const remaining = tiles.slice(-1);
  if (isComplete === false) return remaining;
  return [...tiles.slice(0, -1).map(({ label }) => ({ label, value: undefined })), ...remaining];
}
