import { page } from '#/kit/pages/page';
import { pushScreen } from '#/kit/pages/pageStack';

/** Work that waits in one stage, as a plain list. */
export type WorkStage = 'kesif' | 'planlama' | 'sahada' | 'kontrol';
const workStagePage = page<{ stage: WorkStage }>(() =>
  import('#/jobs/pipeline/WorkStagePage').then((module) => module.WorkStagePage),
);
export const openWorkStage = (stage: WorkStage) => pushScreen(workStagePage, { stage });
