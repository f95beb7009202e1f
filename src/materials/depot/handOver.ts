import type { SessionState } from '#/account/SessionState';
import { soon } from '#/data/soon';
import { ask } from '#/kit/dialogs/ask';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showNoticeDialog } from '#/kit/dialogs/showNoticeDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { changeRequest, depotActor, stillOpen } from '#/materials/depot/changeRequest';
import { lineText } from '#/materials/depot/requestTexts';
import { cardOf, type StockCardFields, stockShortages, withStockCards } from '#/materials/depot/stockCheck';
import {
  type MaterialRequestRecord,
  materialRequest,
  materialRequestLines,
  materialRequestSummary,
} from '#/model/materialRequest';
import { isCancelledJobList, isListRequest, isOfSelfDoneWork } from '#/model/materialRequestState';
import { handOverFields, saleHandOverFields } from '#/model/materialRequestSteps';
import type { StockCardRecord } from '#/model/stockCard';
import { isServiceCard } from '#/model/stockLevel';
import { askStockCardFields } from '#/stock/askStockCardFields';
import { pickStockItem } from '#/stock/pickStockItem';

type Request = MaterialRequestRecord;

const serviceAdvice = 'Vinç gibi bir hizmetse muhasebe ürün kartında "Hizmet"i seçsin.';
const notInStock = {
  technician: `Girişi olmayan ürün teslim edilmez. Ürün geldiyse alış faturasıyla mal kabul yap (muhasebe faturayı girince "Mal kabul" düşer) ya da sayım yanlışsa yeniden say; sonra teslim et. ${serviceAdvice}`,
  customer: `Girişi olmayan ürün teslim edilmez. Ürün geldiyse alış faturasıyla mal kabul yap ya da sayım yanlışsa yeniden say. ${serviceAdvice}`,
};

/** False, and said why, when the depot doesn't have what is to be handed over. */
async function isInStock(session: SessionState, { kalemler }: Request, to: keyof typeof notInStock) {
  const cards = await soon(session.activeStockCards);
  const shortages = stockShortages(kalemler, cards, to === 'technician');
  if (shortages.length === 0) return true;
  await showNoticeDialog({
    title: 'Stokta yetmeyen ürün var',
    text: `${shortages.join('\n')}\n\n${notInStock[to]}`,
  });
  return false;
}

/** What follows from handing it over, product by product. */
export function handOverQuestion(request: Request, cards: readonly StockCardRecord[] = []): string {
  const technician = request.ustaAd || 'Usta';
  const isList = isListRequest(request);
  // Without a technician or a vehicle there is nobody to confirm it.
  const isConfirmed = Boolean(request.ustaUid || request.tasiyici);
  const linked = request.kalemler.filter((line) => line.stokId);
  const leaving = linked.filter((line) => !isServiceCard(cardOf(cards, line))).map(lineText);
  const unlinked = request.kalemler.filter((line) => !line.stokId).map(lineText);
  const asked = isList ? 'listedeki malzemeyi' : materialRequestSummary(request);
  const paragraphs = [
    isList && !isConfirmed ? 'Listedeki malzeme teslim edildi mi?' : `${technician} ${asked} teslim aldı mı?`,
  ];
  if (leaving.length > 0)
    paragraphs.push(
      [isConfirmed ? 'Usta onaylayınca stoktan düşecek:' : 'Hemen stoktan düşecek:', ...leaving].join('\n'),
    );
  if (isList && unlinked.length > 0) {
    const advice = 'Ürün stokta varsa önce listede "Stoktakiyle eşleştir" ya da "Stoktan seç"e bas.';
    paragraphs.push(['Stokta kaydı yok, stoktan DÜŞMEYECEK:', ...unlinked, advice].join('\n'));
  } else if (!isList && linked.length === 0)
    paragraphs.push('Stokta bu adla ürün yok, stoktan DÜŞMEYECEK. Başka adla varsa "Stoktan seç"e bas.');
  const follows = request.randevuBitti ? 'bu işte kullanılmış sayılır' : 'zimmetine yazılır';
  if (isConfirmed) paragraphs.push(`Usta listeyi görüp onaylayınca ${follows}; yanlışsa düzeltme ister.`);
  else if (!isOfSelfDoneWork(request))
    paragraphs.push('Listede usta yok: kimse onaylamaz, kimsenin zimmetine yazılmaz.');
  return paragraphs.join('\n\n');
}

const customerQuestion = (request: Request) =>
  [
    `${request.musteriAd || 'Müşteri'} ürünleri teslim aldı mı?`,
    request.kalemler.map(lineText).join('\n'),
    'Teslim edince stoktan düşer.',
  ].join('\n\n');

/** What was handed over is what stood in the question: the office may have changed list or technician meanwhile. */
function stillAsAsked(
  session: SessionState,
  request: Request,
  asked: string,
  question: (request: Request) => string,
) {
  const latest = stillOpen(session.openMaterialRequests, request);
  if (!latest || question(latest) === asked) return latest;
  showSnackMessage('Liste ya da usta bu arada değişti; teslim yazılmadı. Son hâline bakıp yeniden dene.');
  return undefined;
}

/** The card of what a technician has asked for in his own words. */
async function chooseStockCard(request: Request): Promise<StockCardFields | undefined> {
  const [line] = materialRequestLines(request);
  const card = line && (await pickStockItem(line.ad));
  return card && askStockCardFields({ ...line, birim: line.birim || 'adet' }, card);
}

/** From here on the technician is asked whether the delivery is right. */
export async function handOverToTechnician(
  session: SessionState,
  request: Request,
  chosen?: StockCardFields,
): Promise<void> {
  // Before they are there, whatever was asked for in his own words would be handed over without leaving the stock.
  await soon(session.activeStockCards);
  const cards = () => session.activeStockCards.value ?? [];
  const fromShelf = (one: Request) => withStockCards(one, cards(), chosen);
  const question = (one: Request) => handOverQuestion(fromShelf(one), cards());
  if (!(await isInStock(session, fromShelf(request), 'technician'))) return;
  const text = question(request);
  const isOutsideStock = request.tur === 'ek' && !fromShelf(request).kalemler.some(({ stokId }) => stokId);
  const answer = await ask({
    title: isOfSelfDoneWork(request) ? 'Malzeme teslimi' : 'Ustaya teslim',
    text,
    answers: {
      Vazgeç: undefined,
      ...(isOutsideStock && { 'Stoktan seç': 'choose' }),
      'Teslim ettim': 'handOver',
    },
  });
  if (answer === 'choose') {
    return handOverToTechnician(session, request, await chooseStockCard(request));
  }
  const isHandedOver = answer === 'handOver';
  const latest = isHandedOver && stillAsAsked(session, request, text, question);
  if (!latest) return;
  if (isCancelledJobList(latest))
    return showSnackMessage('İş bu arada iptal edildi; malzemeyi rafa geri koy.');
  const { repository } = session;
  const fields = {
    ...materialRequest.edited(latest, fromShelf(latest)),
    // Who took it: while this phone has no connection, the office may give the job to another.
    ...(latest.ustaUid && { ustaUid: latest.ustaUid, ustaAd: latest.ustaAd }),
    ...handOverFields(depotActor(repository), new Date()),
  };
  changeRequest(repository, latest, fields, 'Teslim');
}

/** Sold goods leave the stock at once; the customer confirms nothing. */
export async function handOverToCustomer(session: SessionState, request: Request): Promise<void> {
  if (!(await isInStock(session, request, 'customer'))) return;
  const text = customerQuestion(request);
  const isHandedOver = await confirmAction({
    title: 'Müşteriye teslim',
    text,
    yes: 'Teslim ettim',
    destructive: false,
  });
  const latest = isHandedOver && stillAsAsked(session, request, text, customerQuestion);
  if (!latest) return;
  const { repository } = session;
  const fields = saleHandOverFields(depotActor(repository), new Date());
  changeRequest(repository, latest, fields, 'Teslim', 'satış bu arada iptal edilmiş ya da yenilenmiş');
  showSnackMessage('Teslim edildi; stoktan düşüyor.');
}
