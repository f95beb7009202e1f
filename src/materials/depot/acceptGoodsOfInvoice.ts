import type { SessionState } from '#/account/SessionState';
import { confirmAction } from '#/kit/dialogs/confirmAction';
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
    book: async (counted) => !hasNothingCome(counted) || askWhetherNothingComes(),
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

const hasNothingCome = ({ gelenler }: GoodsReceipt) =>
  gelenler.every(({ gelen, hasarli }) => gelen === 0 && hasarli === 0);

/** An invoice is received once: what comes tomorrow couldn't be taken in any more. */
const askWhetherNothingComes = () =>
  confirmAction({
    title: 'Hiçbiri gelmedi mi?',
    text: 'Fatura, malı hiç gelmemiş olarak kapanır; sonra gelirse buradan teslim alınamaz. Mal yoldaysa vazgeç, gelince say.',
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
