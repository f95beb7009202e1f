import { expect, test, vi } from 'vitest';
import type { Fields } from '#/model/writes';
import { olderMaterialRequests } from '#cloud/functions/material/olderMaterialRequests';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('material of jobs that ended before the server told the depot so is reserved no longer', async () => {
  const list = (randevuId: string, miktar: number): Fields => ({
    tur: 'liste',
    durum: 'bekliyor',
    randevuId,
    kalemler: [{ ad: 'Kombi', miktar, stokId: 'kombi' }],
  });
  const reserved = (miktar: number) => ({ kalemler: { kombi: miktar }, stokIdler: ['kombi'] });
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      documents: {
        'randevular/biten': { tur: 'is', durum: 'tamam' },
        'randevular/acik': { tur: 'is', durum: 'bekliyor' },
        'stok/kombi': { miktar: 5, rezerve: 3 },
        'malzemeTalepleri/biten': list('biten', 2),
        'malzemeTalepleri/ek': { durum: 'hazir', randevuId: 'biten' },
        'malzemeTalepleri/acik': list('acik', 1),
        'malzemeTalepleri/arac': list('', 1),
        'rezervasyonlar/biten': reserved(2),
        'rezervasyonlar/acik': reserved(1),
      },
    }),
  );
  const run = () => olderMaterialRequests.run(cloud.cloudAt(new Date()));
  const marked = (id: string) => cloud.stored(`users/patron/malzemeTalepleri/${id}`)?.randevuBitti;

  await run();
  await cloud.write('');
  expect(['biten', 'ek', 'acik', 'arac'].map(marked)).toEqual([true, true, undefined, undefined]);
  expect(cloud.stored('users/patron/stok/kombi')?.rezerve).toBe(1);

  const changes = vi.fn();
  cloud.store.onCommit(changes);
  await run();
  expect(changes).not.toHaveBeenCalled();
});
