import type { UserRecord } from '#/model/user';
import { isHosted } from '#/platform/deployment';
import { isPhone } from '#/platform/isPhone';

/**
 * Whether this device tells of work once notifications are on. Messages reach no browser, and none leave one's own
 * server. There the phone of who works without a team still reminds him by itself.
 */
export const isToldOfWork = ({ isletme }: Pick<UserRecord, 'isletme'>): boolean =>
  isPhone() && (isHosted || !isletme);
