import type { SessionState } from '#/account/SessionState';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatQuantityAndUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { changeRequest, depotActor, stillOpen } from '#/materials/depot/changeRequest';
import { goodsReceiptPage } from '#/materials/pages';
import type { GoodsReceipt } from '#/materials/receipt/goodsReceipt';
import type { MaterialLine } from '#/model/materialLine';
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
  });
  const latest = receipt && stillOpen(session.openMaterialRequests, request);
  if (!latest) return;
  const { received, note } = receivedGoods(request.kalemler, receipt);
  const { repository } = session;
  const fields = goodsReceiptFields(received, note, depotActor(repository), new Date());
  changeRequest(repository, latest, fields, 'Mal kabul', 'bu malı bu arada başkası teslim aldı');
  showSnackMessage('Mal teslim alındı; stoğa giriyor.');
}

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
