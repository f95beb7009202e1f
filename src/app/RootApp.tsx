import { lazy } from 'react';
import { StartGate } from '#/app/gate/StartGate';
import { AppTheme } from '#/kit/AppTheme';

const Home = lazy(() => import('#/app/Home').then((module) => ({ default: module.Home })));

export function RootApp() {
  return (
    <AppTheme>
      <StartGate home={<Home />} />
    </AppTheme>
  );
}
