import type { SessionState } from '#/account/SessionState';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { changeRequest, stillOpen } from '#/materials/depot/changeRequest';
import { type MaterialLine, materialLines } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import type { StockCardRecord } from '#/model/stockCard';
import { pickStockItem } from '#/stock/pickStockItem';

type Request = MaterialRequestRecord;

/**
 * Lines are stored as one list. It is taken as it is at this moment, so that two quick ticks both count and a line
 * that the office has just changed isn't written back.
 */
function changeLine(session: SessionState, request: Request, index: number, changes: Partial<MaterialLine>) {
  const latest = stillOpen(session.openMaterialRequests, request);
  const shown = request.kalemler[index];
  const line = latest?.kalemler[index];
  if (!latest || !shown || line?.ad !== shown.ad) return false;
  const kalemler = latest.kalemler.map((one) => (one === line ? { ...line, ...changes } : one));
  changeRequest(session.repository, latest, { kalemler: materialLines.write(kalemler) }, 'Malzeme listesi');
  return true;
}

/** The depot has laid the line out, or put it back. */
export const setLineReady = (session: SessionState, request: Request, index: number, hazir: boolean) =>
  changeLine(session, request, index, { hazir });

/** Material that was written by hand leaves the stock only when its product is known. */
export async function linkLineToStockCard(
  session: SessionState,
  request: Request,
  index: number,
  suggested?: StockCardRecord,
): Promise<void> {
  const { ad } = request.kalemler[index]!;
  const card = suggested ?? (await pickStockItem(ad));
  if (!card || !changeLine(session, request, index, { stokId: card.id })) return;
  showSnackMessage(`${ad} stoktaki ${card.ad} ile eşleşti.`);
}
