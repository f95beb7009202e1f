import { sharedValue } from '#/kit/sharedValue';

export interface Message {
  id: number;
  text: string;
  actionLabel?: string;
  onAction?: () => void;
}

export const shownMessage = sharedValue<Message | undefined>(undefined);
let lastId = 0;

/** Says something short at the bottom of the screen, at once in place of the message before it. */
export function showSnackMessage(text: string, actionLabel?: string, onAction?: () => void) {
  lastId += 1;
  shownMessage.set({ id: lastId, text, actionLabel, onAction });
}

/** An offer such as "Geri al" doesn't outlive the page that it belongs to; a plain message stays. */
export function dismissActionMessage() {
  if (shownMessage.get()?.actionLabel) shownMessage.set(undefined);
}

const plainFailure = (error: unknown) => `Olmadı: ${error instanceof Error ? error.message : error}`;

/** Does something and says how it went. Never fails itself. */
export async function runWithResultMessage(
  action: () => unknown,
  successMessage: string,
  describeFailure = plainFailure,
) {
  try {
    await action();
    showSnackMessage(successMessage);
  } catch (error) {
    showSnackMessage(describeFailure(error));
  }
}
