/*
 * Shows one request with its status, its lines and the warnings that apply, and offers the steps
 * that its state allows. The stored request passes through `useListLines`, which gives the version
 * to show and a way to change one line; the texts, warnings and buttons all work from that
 * version. `RequestActions` decides by state in a fixed order: a cancelled job list can go back on
 * the shelf, a waiting list can be marked as prepared, and anything else gets buttons that depend
 * on rights and stock.
 */
import Button from '@mui/material/Button';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { useBusy } from '#/kit/controls/useBusy';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { StatusNote } from '#/kit/views/StatusNote';
import { changeRequest, stillOpen } from '#/materials/depot/changeRequest';
import { handOverToTechnician } from '#/materials/depot/handOver';
import { RequestLineRow } from '#/materials/depot/RequestLineRow';
import { reviewReturnDelivery } from '#/materials/depot/receiveReturn';
import {
  isJobList,
  readyCount,
  requestDetail,
  requestStatus,
  requestTitle,
} from '#/materials/depot/requestTexts';
import { stockShortages, withStockCards } from '#/materials/depot/stockCheck';
import { useListLines } from '#/materials/depot/useListLines';
import { MaterialLineRows } from '#/materials/MaterialLineRow';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import {
  isCancelledJobList,
  isLeftByFinishedJob,
  isListRequest,
  isOfSelfDoneWork,
  isStillWanted,
  isSupplyAtDepot,
} from '#/model/materialRequestState';
import { backOnShelfFields, preparedFields } from '#/model/materialRequestSteps';
import { worksAsTechnician } from '#/model/rights';
import IconDoneAll from '~icons/ic/round-done-all';
import IconUndo from '~icons/ic/round-undo';
import styles from './RequestCard.module.css';

/** Material that a technician waits for, or brings back. */
export function MaterialRequestCard({ request: stored }: { request: MaterialRequestRecord }) {
  // From here on `stored` is no longer used, so that the lines on screen and the actions agree.
  const { shown: request, changeLine } = useListLines(stored);
  // While there are no cards to read, the checks below work with an empty list.
  const cards = useLive(useAppState().activeStockCards) ?? [];
  const business = useBusiness();
  const { managesStock } = useRights();
  const isList = isListRequest(request);
  const isWanted = isStillWanted(request);
  const status = requestStatus(request);
  // The lines are matched with stock cards before they are checked. A single shortage is enough to
  // set this.
  const lacksStock = stockShortages(withStockCards(request, cards).kalemler, cards, true).length > 0;
  // Who has left, or does something else by now, waits for nothing: somebody else will get the job.
  const isNobodys = isSupplyAtDepot(request) && !worksAsTechnician(business, request.ustaUid);
  // For a request that is nobody's, the detail is written from a copy with an empty `ustaAd`; the
  // request itself keeps the name and goes to the actions unchanged.
  return (
    <article className={styles.card} aria-label={requestTitle(request)}>
      {isJobList(request) && <div className={styles.eyebrow}>MALZEME LİSTESİ</div>}
      <div className={styles.head}>
        <h2>{requestTitle(request)}</h2>
        <StatusNote tone={status.tone}>{status.text}</StatusNote>
      </div>
      {request.tur === 'iade' && <MaterialLineRows lines={request.kalemler} />}
      <p className={styles.detail}>{requestDetail(isNobodys ? { ...request, ustaAd: '' } : request)}</p>
      {request.stokUyari && <p className={styles.stockWarning}>{request.stokUyari}</p>}
      {isList && (
        <div>
          {request.kalemler.map((line, index) => (
            <RequestLineRow
              key={`${line.ad} ${index}`}
              line={line}
              cards={cards}
              disabled={request.durum !== 'bekliyor' || !isWanted}
              onChange={(changes) => changeLine(index, changes)}
            />
          ))}
          {request.gonderenAd && <p className={styles.sender}>Listeyi gönderen: {request.gonderenAd}</p>}
        </div>
      )}
      {isList && isNobodys && isWanted && (
        <p className={styles.notice}>Usta henüz atanmadı. İş kime verilirse malzemeyi işinde görür.</p>
      )}
      {managesStock && isOfSelfDoneWork(request) && (
        <p className={styles.notice}>
          Bu işi patron ya da ofis kendi yaptı. Kullanılan malzeme "Teslim ettim" deyince stoktan düşer.
        </p>
      )}
      {isList && isWanted && lacksStock && (
        <p className={styles.stockWarning}>
          Stokta yetmeyen ürün var. Bunlar stoğa girmeden listeden hiçbir şey teslim edilemez; ürün geldiyse
          alış faturasıyla mal kabul yap ya da yeniden say.
        </p>
      )}
      <RequestActions request={request} lacksStock={lacksStock} />
    </article>
  );
}

interface RequestActionsProps {
  request: MaterialRequestRecord;
  /** As it would keep the request from being handed over. */
  lacksStock: boolean;
}

function RequestActions({ request, lacksStock }: RequestActionsProps) {
  const session = useAppState();
  const { managesStock } = useRights();
  // `isAsking` disables the hand-over button while its action runs, so a second tap can't start
  // another.
  const [isAsking, runOnce] = useBusy();
  const { repository } = session;
  const isLeft = isLeftByFinishedJob(request);
  // A request can still be stored as "bekliyor" after its job has finished. It no longer counts as
  // waiting then, so nobody is asked to prepare it.
  const isWaiting = request.durum === 'bekliyor' && !isLeft;
  const isReturn = request.tur === 'iade';
  // Decides only the wording of the hand-over button.
  const isForTechnician = isListRequest(request) && !isOfSelfDoneWork(request);
  // The technician goes on without it, or waits until it is bought: he has to hear so while he is on the job.
  const isLacking = managesStock && request.tur === 'ek' && lacksStock;
  // The time is taken at the tap, not when the card was drawn.
  const markRequestPrepared = () =>
    changeRequest(repository, request, preparedFields(request, new Date()), 'Malzeme hazırlığı');

  function putListBackOnShelf() {
    changeRequest(repository, request, backOnShelfFields(request), 'Malzeme listesi');
    // Both kinds can be put back, and the message names the one that was.
    const what = isListRequest(request) ? 'Liste' : 'Talep';
    showSnackMessage(`${what} kapandı; iş yeniden açılırsa geri gelir.`);
  }

  // Serves two cases with one question: material left over from a finished job, and material that
  // a waiting technician won't get. Both end in the same status; only the words differ.
  async function refuseMaterial() {
    const isRefused = await confirmAction({
      title: isLeft ? 'İşte kullanılmadı mı?' : 'Malzeme verilmeyecek mi?',
      text: isLeft
        ? 'Talep kapanır, malzeme stokta kalır; geri alınamaz.'
        : 'Usta işinde "Depoda yok" görür; gerekirse yeniden ister.',
      yes: 'Teslim edilmedi',
    });
    // The request may have changed while the question was open, so it is looked up again among the
    // open ones. If the person declined or it is no longer there, nothing is written; otherwise
    // the fresh record is the one changed.
    const latest = isRefused && stillOpen(session.openMaterialRequests, request);
    if (latest) changeRequest(repository, latest, { durum: 'iptal' }, 'Malzeme talebi');
  }

  // Comes first, so that a cancelled job list never shows the buttons for preparing or handing
  // over.
  if (isCancelledJobList(request)) {
    return (
      <Button variant="outlined" startIcon={<IconUndo />} onClick={putListBackOnShelf}>
        Rafa geri koydum
      </Button>
    );
  }
  // A waiting list ends here. The hand-over button appears for it only once it is no longer
  // waiting.
  if (isWaiting && isListRequest(request)) {
    // `every` is true for an empty list, so the length is checked too. With two of three lines
    // ticked this is false, and the button stays disabled and shows the progress instead.
    const allLinesReady = request.kalemler.length > 0 && request.kalemler.every((line) => line.hazir);
    return (
      <Button
        variant="contained"
        startIcon={<IconDoneAll />}
        disabled={!allLinesReady}
        onClick={markRequestPrepared}
      >
        {allLinesReady ? 'Malzeme hazır (ustaya haber ver)' : `Kalemleri işaretle (${readyCount(request)})`}
      </Button>
    );
  }
  // A waiting extra request that lacks stock shows a stock manager the refusal beside the
  // hand-over, but not "Hazırladım". For somebody without that right `isLacking` is never true: he
  // can still mark the request as prepared, and reads that the depot will hand it over. A return
  // gets no prepare button.
  return (
    <div className={styles.actions}>
      {isWaiting && !isReturn && !isLacking && (
        <Button variant="outlined" onClick={markRequestPrepared}>
          Hazırladım
        </Button>
      )}
      {(isLacking || (isLeft && managesStock)) && (
        <Button variant="outlined" onClick={refuseMaterial}>
          Teslim edilmedi
        </Button>
      )}
      {managesStock ? (
        <Button
          variant="contained"
          disabled={isAsking}
          onClick={() =>
            runOnce(() => (isReturn ? reviewReturnDelivery : handOverToTechnician)(session, request))
          }
        >
          {isReturn ? 'İadeyi teslim aldım' : isForTechnician ? 'Ustaya teslim ettim' : 'Teslim ettim'}
        </Button>
      ) : (
        <p className={styles.othersTask}>Depo teslim edecek</p>
      )}
    </div>
  );
}
