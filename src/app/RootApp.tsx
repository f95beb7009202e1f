import { lazy } from 'react';
import { StartGate } from '#/app/gate/StartGate';
import { UnsentWork } from '#/app/UnsentWork';
import { AppTheme } from '#/kit/AppTheme';

const OfficeHomeScreen = lazy(() =>
  import('#/app/OfficeHomeScreen').then((module) => ({ default: module.OfficeHomeScreen })),
);

export function RootApp() {
  return (
    <AppTheme>
      <StartGate home={<OfficeHomeScreen />} />
      <UnsentWork />
    </AppTheme>
  );
}
