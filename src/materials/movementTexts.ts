import { formatDayMonth } from '#/kit/text/dates';
import { compareDates } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import {
  type MaterialRequestRecord,
  materialRequestStates,
  materialRequestSummary,
} from '#/model/materialRequest';
import {
  awaitsTechnicianConfirmation,
  isCancelledJobList,
  isCorrectionRequested,
  isLeftByFinishedJob,
  isVehicleRestockList,
} from '#/model/materialRequestState';

type Request = MaterialRequestRecord;

/** What went into a vehicle or out of it. */
export function movementTitle(request: Request): string {
  const lines = `(${request.kalemler.length} kalem)`;
  switch (request.tur) {
    case 'iade':
      return 'İade';
    case 'kullanim':
      return `Araçtan kullanım ${lines}`;
    case 'aktarma':
      return `Ekip aracına aktarma ${lines}`;
    case 'liste':
      return `${isVehicleRestockList(request) ? 'Araç yenileme' : 'Malzeme listesi'} ${lines}`;
    default:
      return materialRequestSummary(request);
  }
}

/** How far it is, and who still has to do something. */
export function requestMovementLabel(request: Request): string {
  const { tur, durum, redSebebi, duzeltildi, depoNotu, kullanilan, randevuBitti } = request;
  if (tur === 'iade') {
    if (durum === 'reddedildi') {
      return `İade · depo onaylamadı${redSebebi && `: ${redSebebi}`}; malzeme aracında`;
    }
    if (durum !== 'teslim') return 'İade · depoya gidiyor';
    if (!duzeltildi) return 'İade · depo teslim aldı';
    return `İade · depo düzelterek teslim aldı${depoNotu && ` (${depoNotu})`}`;
  }
  if (tur === 'kullanim') return 'Araçtan işte kullanıldı';
  if (tur === 'aktarma') return 'Ekip aracına aktarıldı';
  // Nobody waits for it any more: what was laid out goes back on the shelf.
  if (isCancelledJobList(request)) return 'İş iptal edildi';
  if (isLeftByFinishedJob(request)) return 'İş bitti';
  if (durum !== 'teslim') return materialRequestStates.find(({ key }) => key === durum)!.label;
  if (awaitsTechnicianConfirmation(request)) return 'Teslim edildi · usta onayı bekliyor';
  if (isCorrectionRequested(request)) return 'Usta düzeltme istedi';
  return kullanilan || randevuBitti ? 'Teslim alındı · işte kullanıldı' : 'Teslim alındı';
}

/** When it changed hands; what the depot still has stands where it was asked for. */
export const movedAt = ({ teslimTarih, tarih }: Request): Date => teslimTarih ?? tarih;
export const compareByMovedDescending = (a: Request, b: Request) => compareDates(movedAt(b), movedAt(a));

/** `viewer` knows which vehicle he looks at; a colleague's request says whose it is. */
export const movementDetail = (request: Request, viewer: string): string =>
  joinNonBlankWithDot([
    formatDayMonth(movedAt(request)),
    request.ustaUid === viewer ? '' : request.ustaAd,
    request.musteriAd,
    requestMovementLabel(request),
  ]);
