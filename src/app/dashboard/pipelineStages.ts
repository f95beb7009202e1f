import type { DashboardWork } from '#/app/dashboard/dashboardWork';
import { receivablesPage } from '#/customers/pages';
import { opensStage } from '#/jobs/pages';
import { type LoadState, mapLoadState } from '#/kit/loadState';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import type { WorkStageKey } from '#/model/workPipeline';
import { opensQuotes } from '#/quotes/pages';

export interface PipelineStage {
  label: string;
  count: LoadState<number>;
  caption: string;
  /** It waits for the person himself. */
  highlighted?: boolean;
  onTap: () => unknown;
}

export function pipelineStages(
  { stages, appointments, approvals, checks, planning, receivables }: DashboardWork,
  sentQuotes: LoadState<{ count: number; total: number }>,
): PipelineStage[] {
  const countOf = (key: WorkStageKey) => stages.get(key)?.count ?? 0;
  const amountOf = (key: WorkStageKey) => formatLira(stages.get(key)?.amount ?? 0);
  const ofVisits = (key: WorkStageKey) => mapLoadState(appointments, () => countOf(key));
  const sentTotal = sentQuotes.value ? `${formatLira(sentQuotes.value.total)} ` : '';
  return [
    {
      label: 'Keşif',
      count: ofVisits('kesif'),
      caption: 'keşif yapılacak',
      onTap: opensStage('kesif'),
    },
    {
      label: 'Teklif',
      count: mapLoadState(sentQuotes, ({ count }) => count),
      caption: `${sentTotal}gönderildi, cevap bekleniyor`,
      onTap: opensQuotes('acik'),
    },
    {
      label: 'Onay',
      count: mapLoadState(approvals, () => countOf('onay')),
      caption: countOf('onay') > 0 ? `${amountOf('onay')} seni bekliyor` : 'bekleyen yok',
      highlighted: countOf('onay') > 0,
      onTap: opensQuotes('onay'),
    },
    {
      label: 'Planlama',
      count: mapLoadState(planning, () => countOf('planlama')),
      caption: 'iş günü ya da başlamayı bekliyor',
      onTap: opensStage('planlama'),
    },
    {
      label: 'Sahada',
      count: ofVisits('sahada'),
      caption: 'iş şu an sürüyor',
      onTap: opensStage('sahada'),
    },
    {
      label: 'Son kontrol',
      count: mapLoadState(checks, () => countOf('kontrol')),
      caption: 'iş kontrol bekliyor',
      onTap: opensStage('kontrol'),
    },
    {
      label: 'Tahsilat',
      count: mapLoadState(receivables, () => countOf('tahsilat')),
      caption: `${amountOf('tahsilat')} alınacak`,
      onTap: () => pushScreen(receivablesPage),
    },
  ];
}
