import { expect, test } from 'vitest';
import { teamPage } from '#/account/pages';
import { homeStepFor } from '#/app/homeTarget';
import { cashDeskPage } from '#/cash/pages';
import { afterCallPage } from '#/customers/pages';
import { depotPage } from '#/materials/pages';
import { alone, member, owner } from '#/model/samples.test.support';
import { ownAccountPage, staffPayListPage } from '#/payroll/pages';

test.each([
  ['teklif:a1', owner, owner, { quoteId: 'a1' }],
  ['teklif: a1 ', owner, owner, { quoteId: 'a1' }],
  ['teklif:a1', member('depo'), owner, { select: 'first' }],
  ['teklif:', owner, owner, undefined],
  ['teklif:a/b', owner, owner, undefined],
  ['Teklif:a1', owner, owner, undefined],
  ['hizli', member('depo'), owner, { select: 'musteriler', open: afterCallPage }],
  ['isler', owner, owner, { select: 'first' }],
  ['talep', member('depo'), owner, { open: depotPage }],
  ['arac', member('satis'), owner, { select: 'first' }],
  ['talep', alone, alone, { select: 'first' }],
  ['ekip', owner, owner, { open: teamPage }],
  ['ekip', member('patron'), owner, {}],
  ['ekip', alone, alone, { select: 'ayarlar' }],
  ['cari', member('muhasebe'), owner, { open: staffPayListPage }],
  ['cari', member('satis'), owner, { open: ownAccountPage }],
  ['cari', member(), alone, {}],
  ['kasa', member('muhasebe'), owner, { open: cashDeskPage }],
  ['kasa', member('satis'), owner, { select: 'first' }],
  ['yonetim', owner, owner, undefined],
] as const)('"%s"', (target, person, business, step) => {
  expect(homeStepFor(target, person, business)).toEqual(step);
});
