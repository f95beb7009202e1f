import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useKeptChoice } from '#/account/useKeptChoice';
import { FirstSteps } from '#/app/firstSteps/FirstSteps';
import { technicianStepFor } from '#/app/homeTarget';
import { AppShell } from '#/app/shell/AppShell';
import { BusinessBrandBlock } from '#/app/shell/BusinessBrandBlock';
import { EntryScreens } from '#/app/shell/EntryScreens';
import { useHomeServices } from '#/app/useHomeServices';
import { useHomeTargets } from '#/app/useHomeTargets';
import { useKeptPages } from '#/app/useKeptPages';
import { useLive } from '#/data/useLive';
import { fieldHomePage, technicianAccountPage } from '#/field/pages';
import { technicianMaterialPage } from '#/materials/pages';
import { awaitsTechnicianConfirmation } from '#/model/materialRequestState';
import { currentActorName } from '#/model/rights';
import { businessDisplayName } from '#/model/user';
import { ownAccountPage } from '#/payroll/pages';
import IconWallet from '~icons/ic/baseline-account-balance-wallet';
import IconAssignment from '~icons/ic/baseline-assignment';
import IconInventory from '~icons/ic/baseline-inventory-2';
import IconPerson from '~icons/ic/baseline-person';
import IconWalletOutlined from '~icons/ic/outline-account-balance-wallet';
import IconAssignmentOutlined from '~icons/ic/outline-assignment';
import IconInventoryOutlined from '~icons/ic/outline-inventory-2';
import IconPersonOutlined from '~icons/ic/outline-person';

const tabs = [
  {
    key: 'isler',
    label: 'İşlerim',
    page: fieldHomePage,
    icon: IconAssignmentOutlined,
    selectedIcon: IconAssignment,
    inBottomBar: true,
  },
  {
    key: 'arac',
    label: 'Aracım',
    page: technicianMaterialPage,
    icon: IconInventoryOutlined,
    selectedIcon: IconInventory,
    inBottomBar: true,
  },
  {
    key: 'cari',
    label: 'Cari hesabım',
    page: ownAccountPage,
    icon: IconWalletOutlined,
    selectedIcon: IconWallet,
    inBottomBar: true,
  },
  {
    key: 'hesap',
    label: 'Hesabım',
    page: technicianAccountPage,
    icon: IconPersonOutlined,
    selectedIcon: IconPerson,
    inBottomBar: true,
  },
];

const firstSteps = <FirstSteps />;

/** The home of a team's technicians: their own jobs, and nothing of the office. */
export function TechnicianHomeScreen() {
  const person = useCurrentUser();
  const business = useBusiness();
  const toConfirm = useLive(useAppState().ownMaterialRequests).filter(awaitsTechnicianConfirmation).length;
  const [chosen, setChosen] = useKeptChoice('menu');
  const selected = (tabs.find((tab) => tab.key === chosen) ?? tabs[0]!).key;
  useHomeServices();
  useKeptPages();
  useHomeTargets(setChosen, technicianStepFor);

  return (
    <AppShell
      welcome={firstSteps}
      entries={tabs.map((tab) => (tab.key === 'arac' ? { ...tab, badgeCount: toConfirm } : tab))}
      selected={selected}
      onSelect={setChosen}
      header={
        <BusinessBrandBlock
          name={businessDisplayName(business)}
          logo={business.logo}
          subtitle={`${currentActorName(person, business)} · Teknik servis`}
        />
      }
    >
      <EntryScreens screens={tabs} selected={selected} />
    </AppShell>
  );
}
