import { useEffect, useReducer, useRef } from 'react';
import { useAppState } from '#/account/appState';
import { changeRequest, stillOpen } from '#/materials/depot/changeRequest';
import { type MaterialLine, materialLines } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';

type Changes = Partial<MaterialLine>;

const isThere = (line: MaterialLine | undefined, changes: Changes) =>
  line === undefined || Object.entries(changes).every(([key, value]) => line[key as keyof Changes] === value);

/**
 * A request as this person has left it, and how to change one of its lines. All lines are stored as one list, and
 * the phone needs a moment to answer: the next tick has to build on this one, or one of them is lost.
 */
export function useListLines(request: MaterialRequestRecord) {
  const session = useAppState();
  const unanswered = useRef(new Map<number, Changes>()).current;
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    for (const [index, changes] of unanswered) {
      if (isThere(request.kalemler[index], changes)) unanswered.delete(index);
    }
  }, [request, unanswered]);
  const withChanges = (lines: readonly MaterialLine[]) =>
    lines.map((line, index) => ({ ...line, ...unanswered.get(index) }));

  /**
   * `index` is the line's place in the stored list, however they are drawn. False when it is no longer what was shown
   * there.
   */
  function changeLine(index: number, changes: Changes): boolean {
    const latest = stillOpen(session.openMaterialRequests, request);
    if (!latest || latest.kalemler[index]?.ad !== request.kalemler[index]?.ad) return false;
    unanswered.set(index, { ...unanswered.get(index), ...changes });
    const kalemler = materialLines.write(withChanges(latest.kalemler));
    changeRequest(session.repository, latest, { kalemler }, 'Malzeme listesi');
    redraw();
    return true;
  }
  return { shown: { ...request, kalemler: withChanges(request.kalemler) }, changeLine };
}
