import { expect, test } from 'vitest';
import { knownNumber } from '#cloud/functions/customers/knownNumber';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('a seller hears that a number stands on a card she can’t see, and nothing else', async () => {
  const documents = {
    'musteriler/ofisin': { ad: 'Zeynep Ak', tel: '0532 123 45 67' },
    'musteriler/cemin': { tel: '+905331234567', satisciUid: 'cem', arsiv: true },
    'musteriler/kendi': { tel: '0534 123 45 67', satisciUid: 'ayse' },
    'musteriler/telsiz': { tel: '' },
  };
  const team = [
    { userName: 'ayse', name: 'Ayşe Su', departments: ['satis' as const] },
    { userName: 'depo', name: 'Can Su', departments: ['depo' as const] },
  ];
  const cloud = await openTestCloud(
    buildBusiness({ owner: 'patron', profile: { isletme: true }, team, documents }),
    { triggers: [] },
  );
  const ask = (tel: string, uid = 'ayse') => cloud.call(knownNumber, uid, { tel });

  expect(await ask('(0532) 1234567')).toEqual({ var: true });
  expect(await ask('0533 123 45 67')).toEqual({ var: true });
  for (const tel of ['0534 123 45 67', '0535 123 45 67', ''])
    expect(await ask(tel), tel).toEqual({ var: false });
  await expect(ask('0532 123 45 67', 'depo')).rejects.toThrow('yetkin yok');
});
