import type { StatusTone } from '#/kit/statusTone';
import { daysBetween } from '#/kit/text/calendar';
import { formatDateLong, shortDateNearNow } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type ContractRecord, contractPeriodLabel, nextContractVisit } from '#/model/contract';
import { contractFeeText } from '#/model/contractRow';

export function contractFactsLine(one: ContractRecord, opened: Date | undefined): string {
  const next = nextContractVisit(one);
  return joinNonBlankWithDot([
    contractPeriodLabel(one.periyotAy),
    opened ? `ziyaret işi açıldı: ${formatDateLong(opened)}` : '',
    next ? `sonraki ziyaret ${formatDateLong(next)}` : '',
    contractFeeText(one),
    one.bitis ? `bitiş ${formatDateLong(one.bitis)}` : '',
  ]);
}

/** How soon somebody has to go there. */
export function contractVisitStatus(visit: Date | null, today: Date): { text: string; tone: StatusTone } {
  if (!visit) return { text: 'Ziyaret tarihi yok', tone: 'sonuk' };
  const days = daysBetween(visit, today);
  if (days > 7) return { text: `Ziyaret ${shortDateNearNow(visit, today)}`, tone: 'tamam' };
  if (days < 0) return { text: `Ziyaret ${shortDateNearNow(visit, today)}`, tone: 'uyari' };
  const when = ['bugün', 'yarın'][days] ?? `${days} gün sonra`;
  return { text: `Ziyaret ${when}`, tone: 'uyari' };
}
