import { expect, test } from 'vitest';
import { appointment } from '#/model/appointment';
import { asAssignedNow, technicianWhoLeft, whoGoes } from '#/model/technicianWhoLeft';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-30T09:00:00+03:00');
const ekip = {
  hasan: { ad: 'Hasan', departmanlar: ['usta'] },
  emre: { ad: 'Emre', departmanlar: ['usta'], durdu: true },
  burak: { ad: 'Burak', departmanlar: ['satis'] },
};
const team = user.read('patron', { isletme: true, ekip }, now);
const visit = (fields: Fields) => appointment.read('r', fields, now);

test('open work of who has left or does something else is nobody’s; what he did keeps his name', () => {
  const whoLeft = (fields: Fields) => technicianWhoLeft(visit(fields), { business: team });
  expect(whoLeft({ atananUid: 'emre', atananAd: 'Emre' })).toBe('Emre');
  expect(whoLeft({ atananUid: 'burak' })).toBe('Önceki usta');
  expect(whoLeft({ atananUid: 'hasan' })).toBeNull();
  const [listed] = asAssignedNow([visit({ atananUid: 'emre', atananAd: 'Emre' })], team);
  expect(listed).toMatchObject({ atananUid: null, atananAd: '' });

  const named: [string, Fields, string][] = [
    ['hasan', {}, 'hasan'],
    ['emre', {}, ''],
    ['emre', { durum: 'tamam' }, 'emre'],
    ['burak', {}, ''],
    ['burak', { tur: 'gorusme' }, 'burak'],
    ['emre', { tur: 'gorusme' }, ''],
    // It was held.
    ['emre', { tur: 'gorusme', durum: 'basladi' }, 'emre'],
  ];
  expect(
    named.map(([uid, fields]) => [
      uid,
      fields,
      whoGoes(visit({ atananUid: uid, atananAd: uid, ...fields }), team),
    ]),
  ).toEqual(named);
});
