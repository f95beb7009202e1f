import { of } from 'rxjs';
import { useAppState, useRights } from '#/account/appState';
import { watchAllCustody } from '#/data/materialQueries';
import { useWatch } from '#/data/useWatch';

/** What lies in all vehicles; null for those whom the vehicles don't concern. */
export function useCustodyOfVehicles() {
  const { repository } = useAppState();
  const { managesFieldWork } = useRights();
  const isTold = repository.isBusinessAccount && managesFieldWork;
  return useWatch(() => (isTold ? watchAllCustody(repository) : of(null)), [repository, isTold]);
}
