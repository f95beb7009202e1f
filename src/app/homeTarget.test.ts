import { expect, test } from 'vitest';
import { homeStepFor } from '#/app/homeTarget';
import { readUserProfile } from '#/model/user';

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
  ['hizli', member('depo'), team, { select: 'musteriler', open: 'hizliMusteri' }],
  ['isler', team, team, { select: 'first' }],
  ['talep', member('depo'), team, { open: 'talepler' }],
  ['arac', member('satis'), team, { select: 'first' }],
  ['talep', alone, alone, { select: 'first' }],
  ['ekip', team, team, { open: 'ekip' }],
  ['ekip', member('patron'), team, {}],
  ['cari', member('muhasebe'), team, { open: 'maaslar' }],
  ['cari', member('satis'), team, { open: 'cari' }],
  ['cari', member(), alone, {}],
  ['yonetim', team, team, undefined],
] as const)('"%s"', (target, person, business, step) => {
  expect(homeStepFor(target, person, business)).toEqual(step);
});
