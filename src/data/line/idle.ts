import { storeHasAnswered } from '#/data/store';

/** Completes when the phone answers itself at once: until then it works off what the server has long sent. */
export async function storeIsIdle(): Promise<void> {
  for (let took = Number.POSITIVE_INFINITY; took > 200; ) {
    const asked = performance.now();
    await storeHasAnswered();
    took = performance.now() - asked;
    await new Promise((later) => setTimeout(later, 500));
  }
}
