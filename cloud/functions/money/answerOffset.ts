import { formatLira } from '#/kit/text/money';
import { cashCustody, cashCustodyBalances, cashHandover, freeCash } from '#/model/cashCustody';
import { cashMovementToMap } from '#/model/cashMovement';
import { staffMovement } from '#/model/staffMovement';
import type { Fields } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import type { Caller } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { offsetPaths } from '#cloud/functions/money/offset';
import type { Reader } from '#cloud/functions/reader';
import { Refusal, refusals } from '#cloud/functions/refusal';

/** A member agrees that cash he still holds counts as paid to him, or doesn't. */
export const answerOffset = callable({
  name: 'cariMahsup',
  seconds: 30,
  arguments: {
    sahipUid: given.id,
    hareketId: given.id,
    karar: given.oneOf(['onay', 'red']),
    not: given.optional(given.text),
  },
  may: () => true,
  async run({ args: { sahipUid, hareketId, karar, not = '' }, caller, cloud: { now } }, read) {
    const { root, uid } = caller;
    const { entry: path, handover, income, expense } = offsetPaths(root, hareketId);
    const entry = await read.record(staffMovement, path);
    if (sahipUid !== caller.business.id || entry?.tur !== 'mahsup' || entry.kisiUid !== uid) {
      throw refusals.notFound();
    }
    if (entry.iptal) throw new Refusal('failed-precondition', 'Bu istek bu arada iptal edilmiş.');
    const decision = karar === 'onay' ? 'onaylandi' : 'reddedildi';
    if (entry.onay === decision) return {};
    if (entry.onay !== 'bekliyor') {
      throw new Refusal('failed-precondition', 'Bu istek daha önce yanıtlanmış.');
    }
    const answered: Fields = { onay: decision, onayTarihi: now, ...(not.trim() && { onayNotu: not.trim() }) };
    if (karar === 'red') return { writes: [{ path, update: answered }] };

    const { tutar, kisiAd, giren } = entry;
    const free = await freeCashOf(caller, read);
    if (tutar > free) {
      const most = formatLira(Math.max(free, 0));
      throw new Refusal('failed-precondition', `Üzerinde en çok ${most} var; bu kadarı düşülemez.`);
    }
    const handedOver = {
      ...cashHandover.whole({
        kisiUid: uid,
        kisiAd,
        tutar,
        durum: 'onaylandi',
        tarih: now,
        alinanTutar: tutar,
        alanAd: giren,
        redSebebi: '',
      }),
      onayTarihi: now,
    };
    const idOf = (one: string) => one.slice(one.lastIndexOf('/') + 1);
    const movement = { tutar, tarih: now };
    return {
      writes: [
        { path, update: { ...answered, etki: -tutar, kasaId: idOf(expense) } },
        { path: handover, set: handedOver },
        {
          path: income,
          set: cashMovementToMap({
            ...movement,
            gider: false,
            kategori: 'Nakit teslimi',
            aciklama: `Nakit teslimi · ${kisiAd}`,
            kaynak: 'nakitTeslimi',
            kaynakId: idOf(handover),
          }),
        },
        {
          path: expense,
          set: cashMovementToMap({
            ...movement,
            gider: true,
            kategori: 'Personel',
            aciklama: `Mahsup: ${kisiAd}`,
            kaynak: 'personel',
            kaynakId: hareketId,
          }),
        },
      ],
    };
  },
});

async function freeCashOf({ root, uid }: Caller, read: Reader): Promise<number> {
  const custody = await read.records(cashCustody, `${root}/nakitZimmet`, (all) =>
    all.where('kisiUid', '==', uid),
  );
  const handovers = await read.records(cashHandover, `${root}/nakitTeslimleri`, (all) =>
    all.where('kisiUid', '==', uid),
  );
  const [balance] = cashCustodyBalances(custody, handovers);
  return balance ? freeCash(balance) : 0;
}
