import { useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { useKeptChoice } from '#/account/useKeptChoice';
import { AttentionProvider } from '#/app/attention/AttentionProvider';
import { NotificationBell } from '#/app/attention/NotificationBell';
import { FirstSteps } from '#/app/firstSteps/FirstSteps';
import { officeNavigation } from '#/app/officeNavigation';
import { AppShell } from '#/app/shell/AppShell';
import { BusinessBrandBlock } from '#/app/shell/BusinessBrandBlock';
import { EntryScreens } from '#/app/shell/EntryScreens';
import { useHomeServices } from '#/app/useHomeServices';
import { useHomeTargets } from '#/app/useHomeTargets';
import { useKeptPages } from '#/app/useKeptPages';
import { searchPage } from '#/customers/pages';
import { currentActorName } from '#/model/rights';
import { businessDisplayName, isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';

const bell = <NotificationBell />;
const firstSteps = <FirstSteps />;

/** The home of everybody who works with the business's records: owner, office, sales, accounting, depot. */
export function OfficeHomeScreen() {
  const person = useCurrentUser();
  const business = useBusiness();
  const { seesCustomers } = useRights();
  const [chosen, setChosen] = useKeptChoice('menu');
  const entries = officeNavigation(person, business);
  const selected = (entries.find((entry) => entry.key === chosen) ?? entries[0]!).key;
  useHomeServices();
  useKeptPages();
  useHomeTargets(setChosen);

  return (
    <AttentionProvider>
      <AppShell
        searchAccessory={bell}
        welcome={firstSteps}
        entries={entries}
        selected={selected}
        onSelect={setChosen}
        search={seesCustomers ? searchPage : undefined}
        header={
          <BusinessBrandBlock
            name={businessDisplayName(business)}
            logo={business.logo}
            subtitle={brandSubtitle(person, business)}
          />
        }
      >
        <EntryScreens screens={entries} selected={selected} />
      </AppShell>
    </AttentionProvider>
  );
}

function brandSubtitle(person: UserRecord, business: UserRecord): string {
  if (isSalesRepresentative(business)) return 'Satış temsilcisi';
  if (isEmployeeUser(person)) return currentActorName(person, business);
  return business.isletme ? 'Kurumsal' : 'Teknik servis';
}
