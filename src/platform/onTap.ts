type Act<Result> = () => Result | Promise<Result>;

let askForTap: (<Result>(act: Act<Result>) => Promise<Result>) | undefined;

/** `ask` shows a button, and acts while it is being pressed. Leaving it fails like leaving the sharing sheet. */
export function askForFreshTaps(ask: typeof askForTap) {
  askForTap = ask;
}

/**
 * Browsers open a window or the sharing sheet for a tap of a moment ago only; Safari forgets it as soon as anything
 * is read first. What comes too late gets another tap.
 */
export async function onTap<Result>(act: Act<Result>): Promise<Result> {
  try {
    return await act();
  } catch (error) {
    if (!askForTap || !(error instanceof DOMException && error.name === 'NotAllowedError')) throw error;
    return askForTap(act);
  }
}
