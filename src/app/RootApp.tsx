import { lazy } from 'react';
import { useRights } from '#/account/appState';
import { BrokenScreen, roomIsMissing } from '#/app/gate/BrokenScreen';
import { StartGate } from '#/app/gate/StartGate';
import { UnsentWork } from '#/app/UnsentWork';
import { AppTheme } from '#/kit/AppTheme';
import { PageFailure } from '#/kit/pages/PageFailure';
import { useSharedValue } from '#/kit/sharedValue';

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
      <PageFailure instead={() => <BrokenScreen />}>
        <Application />
      </PageFailure>
    </AppTheme>
  );
}

function Application() {
  if (useSharedValue(roomIsMissing)) return <BrokenScreen />;
  return (
    <>
      <StartGate home={<HomeScreen />} administration={<AdminPanelPage />} />
      <UnsentWork />
    </>
  );
}

const HomeScreen = () => (useRights().isTechnician ? <TechnicianHomeScreen /> : <OfficeHomeScreen />);
