import type { SessionState } from '#/account/SessionState';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatQuantityAndUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { changeRequest, depotActor, stillOpen } from '#/materials/depot/changeRequest';
import { goodsReceiptPage } from '#/materials/pages';
import type { GoodsReceipt } from '#/materials/receipt/goodsReceipt';
import { leastQuantity, type MaterialLine } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { goodsReceiptFields } from '#/model/materialRequestSteps';

/** The goods of a purchase invoice are at the door: what was counted in good order goes into stock. */
export async function acceptGoodsOfInvoice(
  session: SessionState,
  request: MaterialRequestRecord,
): Promise<void> {
  const receipt = await pushScreen(goodsReceiptPage, {
    title: 'Malı teslim al',
    hint: 'Beklenen miktar yazılı; saydığın farklıysa düzelt. Hasarlıyı ayrı yaz (stoğa girmez); stoğa yazdığın girer.',
    lines: request.kalemler,
    book: (counted) => confirmMissing(missingGoods(request.kalemler, counted)),
  });
  const latest = receipt && stillOpen(session.openMaterialRequests, request);
  if (!latest) return;
  const { received, note } = receivedGoods(request.kalemler, receipt);
  const { repository } = session;
  const fields = goodsReceiptFields(received, note, depotActor(repository), new Date());
  changeRequest(repository, latest, fields, 'Mal kabul', 'bu malı bu arada başkası teslim aldı');
  showSnackMessage(
    received.length > 0 ? 'Mal teslim alındı; stoğa giriyor.' : 'Kaydedildi; stoğa giren mal yok.',
  );
}

/** "Vana 8 adet": what was billed and came neither sound nor damaged. */
export const missingGoods = (lines: readonly MaterialLine[], { gelenler }: GoodsReceipt): string[] =>
  lines.flatMap(({ ad, miktar, birim }, index) => {
    const { gelen, hasarli } = gelenler[index]!;
    const missing = miktar - gelen - hasarli;
    return missing > leastQuantity ? [`${ad} ${formatQuantityAndUnit(missing, birim)}`] : [];
  });

/** An invoice is received once: what comes tomorrow couldn't be taken in any more. */
const confirmMissing = async (missing: readonly string[]) =>
  missing.length === 0 ||
  confirmAction({
    title: 'Kalanı gelmeyecek mi?',
    text: `"Gelmedi" yazılacak: ${missing.join(', ')}. Sonra gelirse buradan teslim alınamaz. Mal yoldaysa vazgeç, hepsi gelince say.`,
    yes: 'Gelmeyecek, kapat',
  });

export function receivedGoods(lines: readonly MaterialLine[], { gelenler, not }: GoodsReceipt) {
  const counted = lines.map((line, index) => ({ line, ...gelenler[index]! }));
  const damaged = counted
    .filter(({ hasarli }) => hasarli > 0)
    .map(({ line, hasarli }) => `${line.ad} ${formatQuantityAndUnit(hasarli, line.birim)}`);
  return {
    received: counted.filter(({ gelen }) => gelen > 0).map(({ line, gelen }) => ({ ...line, miktar: gelen })),
    note: joinNonBlankWithDot([damaged.length > 0 ? `Hasarlı: ${damaged.join(', ')}` : '', not]),
  };
}
