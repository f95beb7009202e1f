import { within } from '#/data/cloudFailure';
import { readOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';

/** Fails without a connection: thousands of rows shouldn't begin to wait on the phone. */
export const checkServerReachable = ({ businessId }: DataRepository) =>
  within(
    10,
    readOne(`users/${businessId}`, () => true, 'server'),
  );
