import type { UserRecord } from '#/model/user';

export const staffNamesOf = ({ ekip }: UserRecord): ReadonlyMap<string, string> =>
  new Map(Object.entries(ekip).map(([uid, member]) => [uid, member.ad]));
