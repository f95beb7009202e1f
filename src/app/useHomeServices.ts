import { useEffect } from 'react';
import { useAppState } from '#/account/appState';
import { staffPayroll } from '#/account/team/staffPayroll';
import { keepApplicationFiles } from '#/app/keepApplicationFiles';
import { bringSoldWork } from '#/jobs/visit/bringSoldWork';
import { teamPayroll } from '#/payroll/teamPayroll';
import { isPhone } from '#/platform/isPhone';

/** What starts with a home and goes on in the background. */
export function useHomeServices(): void {
  const session = useAppState();

  useEffect(() => {
    staffPayroll.set(teamPayroll(session.repository));
    return () => staffPayroll.set(undefined);
  }, [session]);

  useEffect(() => {
    const reading = bringSoldWork(session);
    return () => reading.unsubscribe();
  }, [session]);

  useEffect(() => {
    void keepApplicationFiles();
    if (!isPhone()) return;
    const started = import('#/app/startPhoneServices').then(({ startPhoneServices }) =>
      startPhoneServices(session),
    );
    return () => void started.then((stop) => stop());
  }, [session]);
}
