import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { controlDecisionWrites } from '#/field/review/controlDecisionWrites';
import { appointment } from '#/model/appointment';
import { now, owner } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';

const engineer = user.read('ada', { rol: 'calisan', calisanAdi: 'Ada', departmanlar: ['muhendis'] }, now);
const repository = repositoryFor(engineer, owner);
const visit = (fields: Fields) => appointment.read('r1', { durum: 'tamam', ...fields }, now);
const signature = { id: 'ada', png: 'PNG', ad: ` ${'A'.repeat(150)}`, tarih: null };

test('an approval carries the signature of who approves, and keeps a new one for the next time', () => {
  const approve = (decision: Parameters<typeof controlDecisionWrites>[2]) =>
    controlDecisionWrites(repository, visit({}), decision, now);
  const approved = { kontrol: 'tamam', eksikler: [], kontrolEden: 'Ada', kontrolTarihi: now };
  const path = 'users/patron/randevular/r1';

  expect(approve({})).toEqual([{ path, update: approved }]);
  expect(approve({ signature })).toEqual([{ path, update: { ...approved, kontrolImza: 'PNG' } }]);
  expect(approve({ signature, keepsSignature: true })).toEqual([
    { path, update: { ...approved, kontrolImza: 'PNG' } },
    { path: 'users/patron/imzalar/ada', set: { png: 'PNG', ad: 'A'.repeat(100), tarih: now } },
  ]);
  // Nobody signs for work that he sends back.
  const sentBack = approve({ signature, keepsSignature: true, missing: ['Kapak takılmamış'] });
  expect(sentBack).toEqual([{ path, update: expect.objectContaining({ kontrol: 'eksik' }) }]);
  expect(sentBack).not.toHaveProperty('0.update.kontrolImza');
});
