import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { type JobRecord, jobBalanceDue } from '#/model/job';

/** Why a payment isn't written, though the customer may have paid it: whoever took it decides anew. */
export function changedDebts(before: readonly JobRecord[], latest: readonly JobRecord[]): string | null {
  const isSame = latest.every(
    (one, index) => !one.iptal && jobBalanceDue(one) === jobBalanceDue(before[index]!),
  );
  if (isSame) return null;
  if (latest.every(({ iptal }) => iptal)) return 'Bu arada iptal edildi; ödeme yazılmadı.';
  const left = formatLira(sumOf(latest, jobBalanceDue));
  return sumOf(latest, ({ odenen }) => odenen) > sumOf(before, ({ odenen }) => odenen)
    ? `Bu arada ödeme alınmış; kalan ${left}. Ödeme yeniden yazılmadı.`
    : `Borç bu arada değişti; kalan ${left}. Ödeme yazılmadı.`;
}
