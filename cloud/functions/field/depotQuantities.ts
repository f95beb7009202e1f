import { compareByNameTurkish } from '#/kit/text/order';
import { stockCard } from '#/model/stockCard';
import { callable } from '#cloud/functions/callable';

/** So that a technician asks for what is there. He may not read the stock, where the prices are. */
export const depotQuantities = callable({
  name: 'depoMiktarlari',
  seconds: 10,
  arguments: {},
  may: () => true,
  async run({ caller }, read) {
    const cards = await read.records(stockCard, `${caller.root}/stok`);
    const kalemler = cards
      .filter((card) => card.aktif && card.kartTuru !== 'hizmet')
      .sort(compareByNameTurkish)
      .map(({ id, ad, birim, miktar }) => ({ id, ad, birim, miktar }));
    return { answer: { kalemler } };
  },
});
