import { expect, test } from 'vitest';
import { teamPage } from '#/account/pages';
import { homeStepFor } from '#/app/homeTarget';
import { afterCallPage } from '#/customers/pages';
import { depotPage } from '#/materials/pages';
import { readUserProfile } from '#/model/user';
import { ownAccountPage, staffPayListPage } from '#/payroll/pages';

const team = readUserProfile('patron', { isletme: true });
const alone = readUserProfile('patron', {});
const member = (...departmanlar: string[]) => readUserProfile('uye', { rol: 'calisan', departmanlar });

test.each([
  ['teklif:a1', team, team, { quoteId: 'a1' }],
  ['teklif: a1 ', team, team, { quoteId: 'a1' }],
  ['teklif:a1', member('depo'), team, { select: 'first' }],
  ['teklif:', team, team, undefined],
  ['teklif:a/b', team, team, undefined],
  ['Teklif:a1', team, team, undefined],
  ['hizli', member('depo'), team, { select: 'musteriler', open: afterCallPage }],
  ['isler', team, team, { select: 'first' }],
  ['talep', member('depo'), team, { open: depotPage }],
  ['arac', member('satis'), team, { select: 'first' }],
  ['talep', alone, alone, { select: 'first' }],
  ['ekip', team, team, { open: teamPage }],
  ['ekip', member('patron'), team, {}],
  ['cari', member('muhasebe'), team, { open: staffPayListPage }],
  ['cari', member('satis'), team, { open: ownAccountPage }],
  ['cari', member(), alone, {}],
  ['yonetim', team, team, undefined],
] as const)('"%s"', (target, person, business, step) => {
  expect(homeStepFor(target, person, business)).toEqual(step);
});
