import { useEffect } from 'react';
import { useAppState } from '#/account/appState';
import { keepApplicationFiles } from '#/app/keepApplicationFiles';
import { isPhone } from '#/platform/isPhone';

/** What starts with a home and goes on in the background. */
export function useHomeServices(): void {
  const session = useAppState();

  useEffect(() => {
    void keepApplicationFiles();
    if (!isPhone()) return;
    const started = import('#/app/startPhoneServices').then(({ startPhoneServices }) =>
      startPhoneServices(session),
    );
    return () => void started.then((stop) => stop());
  }, [session]);
}
