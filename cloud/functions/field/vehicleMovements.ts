import { clamp } from '#/kit/text/clamp';
import { compareByDateDescending } from '#/kit/text/order';
import { isStoredDate } from '#/model/record';
import { stockMovement } from '#/model/stockMovement';
import { teamVehicle, vehicleDepotId, vehicleOfMember } from '#/model/teamVehicle';
import type { Fields } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';

/** What went into and out of the vehicle that the caller shares; his colleagues' requests he can't read himself. */
export const vehicleMovements = callable({
  name: 'aracHareketleri',
  seconds: 60,
  arguments: { adet: given.whole },
  may: () => true,
  async run({ args, caller: { root, uid }, cloud }, read) {
    const most = clamp(args.adet, 1, 200);
    const vehicle = vehicleOfMember(await read.records(teamVehicle, `${root}/ekipAraclari`), uid);
    if (!vehicle) return { answer: { talepler: [], sayimlar: [] } };
    const holder = vehicleDepotId(vehicle.id);

    const requests = new Map<string, Fields>();
    for (const [field, value] of [
      ['tasiyici', holder],
      ...vehicle.uyeler.map((member) => ['ustaUid', member]),
    ]) {
      const found = await read.list(`${root}/malzemeTalepleri`, (all) =>
        all.where(field!, '==', value).orderBy('tarih', 'desc').limit(most),
      );
      for (const { id, fields } of found) requests.set(id, { ...withoutDates(fields), id });
    }
    const counted = await read.list(`${root}/stokHareketleri`, (all) =>
      all.where('tasiyici', '==', holder).where('tur', '==', 'sayim'),
    );
    const talepler = [...requests.values()]
      .sort((a, b) => Number(b.tarih ?? 0) - Number(a.tarih ?? 0))
      .slice(0, most);
    const sayimlar = counted
      .map(({ id, fields }) => stockMovement.read(id, fields, cloud.now))
      .sort(compareByDateDescending)
      .slice(0, most)
      .map(({ ad, birim, miktar, aciklama, tarih }) => ({
        ad,
        birim,
        miktar,
        aciklama,
        tarih: tarih.getTime(),
      }));
    return { answer: { arac: { id: vehicle.id }, talepler, sayimlar } };
  },
});

/** An answer travels as JSON, where dates are milliseconds. */
const withoutDates = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).map(([key, value]) => [
      key,
      isStoredDate(value) ? value.toDate().getTime() : value,
    ]),
  );
