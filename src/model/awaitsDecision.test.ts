import { expect, test } from 'vitest';
import { appointment } from '#/model/appointment';
import { awaitsDecision } from '#/model/awaitsDecision';
import { now } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';

const visit = (fields: Fields) => appointment.read('r1', { durum: 'tamam', ...fields }, now);

test('finished work is judged once, and again when everything missing was mended or its technician has left', () => {
  const usta = { departmanlar: ['usta'] };
  const ekip = { usta, left: { ...usta, durdu: true }, depot: { departmanlar: ['depo'] } };
  const team = user.read('patron', { isletme: true, ekip }, now);
  const [open, closed] = [{ metin: 'Kapak' }, { metin: 'Kapak', kapandi: true }];
  const rows: [Fields, boolean][] = [
    [{ kontrol: 'bekliyor' }, true],
    [{ kontrol: 'bekliyor', durum: 'basladi' }, false],
    [{ kontrol: 'eksik', eksikler: [closed, open] }, false],
    [{ kontrol: 'eksik', eksikler: [closed] }, true],
    [{ kontrol: 'eksik', eksikler: [open], atananUid: 'left' }, true],
    [{ kontrol: 'eksik', eksikler: [open], atananUid: 'depot' }, true],
    [{ kontrol: 'tamam' }, false],
  ];
  for (const [fields, awaits] of rows)
    expect([fields, awaitsDecision(visit({ atananUid: 'usta', ...fields }), team)]).toEqual([fields, awaits]);
});
