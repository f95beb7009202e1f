/*
 * Watches one depot request and tells three states apart: the request, null for none, and 'unread'
 * while nothing is known. A document missing from the cache is passed over, as the server may
 * still have it.
 */
import { EMPTY, filter, map } from 'rxjs';
import { useAppState } from '#/account/appState';
import { watchDocument } from '#/data/query';
import { useWatch } from '#/data/useWatch';
import type { DepotRequest } from '#/jobs/editor/depotList';
import { materialRequest } from '#/model/materialRequest';

/** While the page is open, the depot may begin to lay the material out. */
export function useDepotRequest(id: string | null): DepotRequest {
  const { repository } = useAppState();
  const { value } = useWatch(() => {
    // EMPTY emits nothing, so value stays undefined; the return below needs the id to tell this
    // from a pending read.
    if (!id) return EMPTY;
    return watchDocument(repository.path('malzemeTalepleri', id)).pipe(
      filter(({ fields, fromCache }) => fields !== undefined || !fromCache),
      map(({ fields }) => (fields ? materialRequest.read(id, fields, new Date()) : null)),
    );
  }, [repository, id]);
  return id && value === undefined ? 'unread' : (value ?? null);
}
