import { lazy } from 'react';
import { useRights } from '#/account/appState';
import { StartGate } from '#/app/gate/StartGate';
import { UnsentWork } from '#/app/UnsentWork';
import { AppTheme } from '#/kit/AppTheme';

const OfficeHomeScreen = lazy(() =>
  import('#/app/OfficeHomeScreen').then((module) => ({ default: module.OfficeHomeScreen })),
);
const TechnicianHomeScreen = lazy(() =>
  import('#/app/TechnicianHomeScreen').then((module) => ({ default: module.TechnicianHomeScreen })),
);
const AdminPanelPage = lazy(() =>
  import('#/app/admin/AdminPanelPage').then((module) => ({ default: module.AdminPanelPage })),
);

export function RootApp() {
  return (
    <AppTheme>
      <StartGate home={<HomeScreen />} administration={<AdminPanelPage />} />
      <UnsentWork />
    </AppTheme>
  );
}

const HomeScreen = () => (useRights().isTechnician ? <TechnicianHomeScreen /> : <OfficeHomeScreen />);
