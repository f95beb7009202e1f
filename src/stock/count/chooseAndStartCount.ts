/*
 * Starts a new stock count from the user's choice of place and category. The dialog gives the
 * choice, the matching lines are loaded, the count is written under a fresh id and its page is
 * opened. Each wait is followed by a check that the calling page is still open, so neither a page
 * nor a message appears after the user has left.
 */
import { filter, firstValueFrom } from 'rxjs';
import type { SessionState } from '#/account/SessionState';
import { within } from '#/data/cloudFailure';
import { describeServerError } from '#/data/errorTexts';
import { loadStockCustody } from '#/data/materialQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import { type CountStart, newStockCountToMap } from '#/model/stockCountWrites';
import { type CountChoice, CountStartSheet } from '#/stock/count/CountStartSheet';
import { depotLinesToCount, vehicleLinesToCount } from '#/stock/count/countLines';
import { stockCountPage } from '#/stock/pages';

/** Gives the new count's id at once: counting starts without a connection too. */
function startCount(repository: DataRepository, start: Omit<CountStart, 'by'>): string {
  // Made on the device, so the id is known before the write has gone through.
  const id = newId();
  const by = { uid: repository.person.id, name: repository.actorName };
  const set = newStockCountToMap({ ...start, by });
  trackPendingWrite([{ path: repository.path('sayimlar', id), set }], 'Sayım');
  return id;
}

/** Asks where and what, and opens the new count. */
export async function chooseAndStartCount(session: SessionState, isOpen: () => boolean): Promise<void> {
  const chosen = await openDialog(CountStartSheet, {});
  // No choice means the sheet was closed without starting.
  if (!chosen || !isOpen()) return;
  try {
    // Loaded before anything is written, so a failure here leaves no half-made count behind.
    const lines = await linesOf(chosen, session);
    if (!isOpen()) return;
    // A count without lines is not created; the message depends on where nothing was found.
    if (Object.keys(lines).length > 0) {
      const countId = startCount(session.repository, { ...chosen, lines });
      void pushScreen(stockCountPage, { countId });
    } else {
      showSnackMessage(
        chosen.place === 'depo' ? 'Sayılacak stok kartı yok.' : 'Bu araçta sayılacak malzeme yok.',
      );
    }
  } catch (error) {
    if (isOpen()) showSnackMessage(describeServerError(error));
  }
}

async function linesOf(
  { place, category }: CountChoice,
  session: SessionState,
): Promise<CountStart['lines']> {
  // The category plays no part here: everything the holder has is counted.
  if (place !== 'depo') {
    return vehicleLinesToCount(await loadStockCustody(session.repository, place.holderId));
  }
  // The cards are undefined until they have loaded, and that value is skipped. An empty list
  // passes, gives no lines and leads to the message about missing stock cards. The wait has a
  // limit, because cards that don't arrive would otherwise hold up the start for good.
  const known = session.activeStockCards.pipe(filter((cards) => cards !== undefined));
  return depotLinesToCount(await within(15, firstValueFrom(known)), category);
}
