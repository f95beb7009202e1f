import { joinWithVe } from '#/kit/text/phrases';
import { toUpperTr } from '#/kit/text/turkish';
import type { WorkPipelineStage } from '#/model/workPipeline';

/** "Onayını bekleyen 2 teklif ve ilgilenmen gereken 3 konu var." */
export function waitingForYouSentence(quotes: number, subjects: number): string {
  const waiting = [
    ...(quotes > 0 ? [`onayını bekleyen ${quotes} teklif`] : []),
    ...(subjects > 0 ? [`ilgilenmen gereken ${subjects} konu`] : []),
  ];
  if (waiting.length === 0) return 'Senden bekleyen bir şey yok.';
  const text = joinWithVe(waiting);
  return `${toUpperTr(text.charAt(0))}${text.slice(1)} var.`;
}

/** How much open work lies in each stage. What technicians earn is no work that waits. */
export const stageFigures = (stages: readonly WorkPipelineStage[]) =>
  stages
    .filter(({ key }) => key !== 'hakedis')
    .map(({ key, title, items }) => ({
      key,
      label: key === 'onay' ? 'Onay' : title,
      count: items.length,
      amount: items.reduce((sum, item) => sum + (item.amount ?? 0), 0),
    }));
