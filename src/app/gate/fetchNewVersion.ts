/**
 * The worker answers from the files that it has, also when the page is loaded anew: completes when it has those of the
 * new version. Fails when they don't come.
 */
export async function fetchNewVersion(): Promise<void> {
  const registration = await navigator.serviceWorker?.getRegistration();
  if (!registration) return;
  await registration.update();
  const worker = registration.installing ?? registration.waiting ?? registration.active;
  await new Promise<void>((resolve, reject) => {
    const look = () => {
      if (worker?.state === 'redundant') reject(new Error('the new files could not be kept'));
      else if (!worker || worker.state === 'activated') resolve();
    };
    worker?.addEventListener('statechange', look);
    look();
  });
}
