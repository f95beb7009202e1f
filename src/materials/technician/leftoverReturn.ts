import { parseMoneyText } from '#/kit/text/money';
import { formatDecimalTr } from '#/kit/text/numbers';
import { isSameMaterialLine, leastQuantity, type MaterialLine, quantityOf } from '#/model/materialLine';
import { materialRequestToMap, newMaterialRequest } from '#/model/materialRequest';
import type { Fields } from '#/model/writes';

export const returnReasons = ['İş iptal oldu', 'Artan malzeme', 'Bozuk çıktı'] as const;
export type ReturnReason = (typeof returnReasons)[number];
export const brokenReason: ReturnReason = 'Bozuk çıktı';

/** What a job left behind, as far as it is still there; nothing for the rest of the vehicle. */
export const returnPrefill = (held: readonly MaterialLine[], left: readonly MaterialLine[]): string[] =>
  held.map((line) => {
    const same = left.find((one) => isSameMaterialLine(one, line));
    const quantity = Math.min(same?.miktar ?? 0, line.miktar);
    return quantity > 0 ? formatDecimalTr(quantity) : '';
  });

/** Nobody gives back more than he has. */
export const returnedLines = (held: readonly MaterialLine[], typed: readonly string[]): MaterialLine[] =>
  held
    .map((line, index) => ({
      ...line,
      miktar: Math.min(parseMoneyText(typed[index] ?? '') ?? 0, line.miktar),
      hazir: false,
      kaynak: '' as const,
    }))
    .filter(({ miktar }) => miktar > 0);

/**
 * He may bring back what a cancelled job left behind without naming it: then he gives more than what else he carries of
 * the kind. Should the job take place after all, it needs that again.
 */
export const cancelledJobOfReturn = <Left extends { lines: readonly MaterialLine[] }>(
  returned: readonly MaterialLine[],
  held: readonly MaterialLine[],
  leftOfCancelledJobs: readonly Left[],
): Left | undefined =>
  leftOfCancelledJobs.find(({ lines }) =>
    lines.some((line) => quantityOf(line, returned) > quantityOf(line, held) - line.miktar + leastQuantity),
  );

interface Return {
  /** Whose vehicle it leaves: a technician's uid, or a team vehicle's key. */
  holderId: string;
  lines: MaterialLine[];
  reason: ReturnReason;
  job?: { id: string; musteriAd: string } | undefined;
}

export const leftoverReturnFields = (
  { holderId, lines, reason, job }: Return,
  by: { uid: string; name: string },
  now: Date,
): Fields =>
  materialRequestToMap(
    newMaterialRequest(
      {
        ad: 'İade',
        adet: lines.length,
        tur: 'iade',
        kalemler: lines,
        neden: reason,
        randevuId: job?.id ?? '',
        musteriAd: job?.musteriAd ?? '',
        ustaUid: by.uid,
        ustaAd: by.name,
        stokaGeri: reason !== brokenReason,
        tasiyici: holderId,
      },
      now,
    ),
  );
