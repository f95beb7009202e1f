import { expect, test } from 'vitest';
import { quote, quoteToMap } from '#/model/quote';
import type { Fields } from '#/model/writes';
import { olderCounterSales } from '#cloud/functions/quotes/counterSalesNeedNoDay';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('of all sales only those whose work needs a day are asked for every morning', async () => {
  const sale = (fields: Fields) =>
    quoteToMap(
      quote.read('', { hazirlayanUid: 'ece', musteriId: 'm1', durum: 'kabul', ...fields }, new Date()),
    );
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      team: [{ userName: 'ece', name: 'Ece', departments: ['satis'] }],
      documents: {
        'musteriler/m1': { ad: 'Ayşe' },
        'teklifler/eskiTezgah': sale({ tur: 'perakende', malzemeler: [{ ad: 'Vana', birimMaliyet: 40 }] }),
        'teklifler/eskiMontaj': sale({}),
      },
    }),
  );
  const days = (...ids: string[]) => ids.map((id) => cloud.stored(`users/patron/teklifler/${id}`)!.randevuId);
  await cloud.write('ece', { path: 'users/patron/teklifler/tezgah', set: sale({ tur: 'perakende' }) });
  await cloud.write('ece', { path: 'users/patron/teklifler/montaj', set: sale({}) });
  expect(days('tezgah', 'montaj', 'eskiTezgah')).toEqual(['', null, null]);
  expect(await cloud.repeatEvents()).toEqual([]);

  await olderCounterSales.run(cloud.cloudAt(new Date()));
  expect(days('eskiTezgah', 'eskiMontaj')).toEqual(['', null]);

  // What an even older sale had cost stands in its lines alone.
  const payment = { path: 'users/patron/teklifler/eskiTezgah', update: { odenen: 100 } };
  await cloud.write('ece', payment);
  expect(cloud.stored(payment.path)!.malzemeler).toMatchObject([{ birimMaliyet: 40 }]);
});
