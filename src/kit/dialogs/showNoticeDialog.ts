import type { ReactNode } from 'react';
import { ask } from '#/kit/dialogs/ask';

/** Tells what is too long or too important for the message bar, and waits until it was read. */
export const showNoticeDialog = (notice: { title: string; text: ReactNode }): Promise<void> =>
  ask({ ...notice, answers: { Tamam: undefined } });
