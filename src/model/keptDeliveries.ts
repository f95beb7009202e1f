import { isSameMaterialLine, leastQuantity, type MaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import { isSupply, linesInHand } from '#/model/materialRequestState';

/**
 * What was handed over for a job, by the request's id, without what was brought back from it: nobody can have used that
 * there. `requests` are those of the job. A return counts once, for the oldest delivery first, and for none that came after
 * it: he may have brought back more than the job had.
 */
export function keptDeliveries(
  requests: readonly MaterialRequestRecord[],
): ReadonlyMap<string, readonly MaterialLine[]> {
  const vehicleOf = ({ tasiyici, ustaUid }: MaterialRequestRecord) => tasiyici || ustaUid;
  const timeOf = ({ teslimTarih, tarih }: MaterialRequestRecord) => (teslimTarih ?? tarih).getTime();
  const returned = requests
    .filter(({ tur, durum }) => tur === 'iade' && durum !== 'reddedildi')
    .flatMap((one) => materialRequestLines(one).map((line) => ({ ...line, of: one })));

  const keep = (line: MaterialLine, delivery: MaterialRequestRecord): MaterialLine => {
    let { miktar } = line;
    for (const back of returned) {
      const isFromThere =
        vehicleOf(back.of) === vehicleOf(delivery) && back.of.tarih.getTime() >= timeOf(delivery);
      if (!isFromThere || !isSameMaterialLine(back, line)) continue;
      const taken = Math.min(back.miktar, miktar);
      back.miktar -= taken;
      miktar -= taken;
    }
    return { ...line, miktar };
  };
  return new Map(
    requests
      .filter((one) => isSupply(one) && one.durum === 'teslim')
      .sort((a, b) => timeOf(a) - timeOf(b))
      .map((one) => [
        one.id,
        linesInHand(one)
          .map((line) => keep(line, one))
          .filter(({ miktar }) => miktar > leastQuantity),
      ]),
  );
}
