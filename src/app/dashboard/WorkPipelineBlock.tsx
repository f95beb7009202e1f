import Button from '@mui/material/Button';
import type { DashboardWork } from '#/app/dashboard/dashboardWork';
import { type PipelineStage, pipelineStages } from '#/app/dashboard/pipelineStages';
import { workPipelinePage } from '#/jobs/pages';
import { Card } from '#/kit/frames/Card';
import { DashboardSectionTitle } from '#/kit/frames/DashboardSectionTitle';
import type { LoadState } from '#/kit/loadState';
import { pushScreen } from '#/kit/pages/pageStack';
import { LoadStateView } from '#/kit/views/LoadStateView';
import { SkeletonBar } from '#/kit/views/SkeletonBar';
import styles from './WorkPipelineBlock.module.css';

interface WorkPipelineBlockProps {
  work: DashboardWork;
  sentQuotes: LoadState<{ count: number; total: number }>;
}

/** "İş hattı": how much work stands where, from the survey to the money. */
export function WorkPipelineBlock({ work, sentQuotes }: WorkPipelineBlockProps) {
  return (
    <Card>
      <div className={styles.heading}>
        <DashboardSectionTitle
          title="İş hattı"
          trailing={<Button onClick={() => pushScreen(workPipelinePage)}>Panoda gör</Button>}
        />
      </div>
      <p className={styles.hint}>Tekliften tahsilata her iş nerede</p>
      <div className={styles.stages}>
        {pipelineStages(work, sentQuotes).map((stage) => (
          <PipelineStageChip key={stage.label} {...stage} />
        ))}
      </div>
    </Card>
  );
}

const unknown = { yukleniyor: 'yükleniyor', hata: 'okunamadı' };

function PipelineStageChip({ label, count, caption, highlighted, onTap }: PipelineStage) {
  const said = count.phase === 'veri' ? count.value : unknown[count.phase];
  return (
    <button
      type="button"
      className={highlighted ? styles.highlighted : styles.stage}
      title={caption}
      aria-label={`${label}: ${said}, ${caption}`}
      onClick={onTap}
    >
      {label}
      <LoadStateView
        state={count}
        loading={<SkeletonBar width={16} height={12} />}
        failed={<b className={styles.failed}>—</b>}
      >
        {(value) => <b>{value}</b>}
      </LoadStateView>
    </button>
  );
}
