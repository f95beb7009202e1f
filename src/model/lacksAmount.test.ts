import { expect, test } from 'vitest';
import { appointment } from '#/model/appointment';
import { type ContractRecord, contract } from '#/model/contract';
import { lacksAmount } from '#/model/lacksAmount';
import { now } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

test('who approves is asked for an amount that nothing else says', () => {
  const charged = (ucretTuru: string) => contract.read('c', { ucretTuru, ucret: 500 }, now);
  const rows: [Fields, ContractRecord | null, boolean][] = [
    [{}, null, true],
    [{ tur: 'kesif' }, null, false],
    [{ teklifId: 'q' }, null, false],
    [{ isId: 'j' }, null, false],
    [{}, charged('donemsel'), false],
    [{}, charged('ziyaret'), true],
  ];
  for (const [fields, of, lacks] of rows)
    expect([fields, of?.ucretTuru, lacksAmount(appointment.read('r1', fields, now), of)]).toEqual([
      fields,
      of?.ucretTuru,
      lacks,
    ]);
});
