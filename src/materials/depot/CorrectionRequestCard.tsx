/*
 * Shows what was handed over beside what the technician says he received, and lets the depot
 * accept or refuse his version. Both lists come from the same request and are matched by position
 * alone, so the order of the lines matters. A line that differs is set in bold. The buttons pass
 * the session and the request on to functions that do the actual work.
 */
import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { toneColors } from '#/kit/statusTone';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { acceptCorrection, refuseDeliveryCorrection } from '#/materials/depot/answerCorrection';
import { quantityOf } from '#/materials/depot/requestTexts';
import { leastQuantity } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import styles from './RequestCard.module.css';

/** The technician counted something else than the depot handed over. */
export function CorrectionRequestCard({ request }: { request: MaterialRequestRecord }) {
  const session = useAppState();
  const delivered = materialRequestLines(request);
  // An empty name falls back to "Usta"; a blank customer is left out of the joined title.
  const title = joinNonBlankWithDot([request.ustaAd || 'Usta', request.musteriAd]);
  return (
    <article className={styles.correction} style={toneColors('uyari')} aria-label={`Düzeltme: ${title}`}>
      <div className={styles.head}>
        <h2>{title}</h2>
      </div>
      {request.duzeltmeNotu && <p className={styles.notice}>“{request.duzeltmeNotu}”</p>}
      <div>
        {request.duzeltme.map((received, index) => {
          // Undefined where the correction has more lines than the delivery: a dash is shown, and
          // the difference is counted from 0.
          const given = delivered[index];
          // Compared with a margin, as sums of decimals are seldom exact: 0.1 + 0.2 is not quite
          // 0.3.
          const differs = Math.abs((given?.miktar ?? 0) - received.miktar) > leastQuantity;
          return (
            <div
              key={`${received.ad} ${index}`}
              className={styles.difference}
              style={{ fontWeight: differs ? 800 : 400 }}
            >
              <span>{received.ad}</span>
              <span>
                Teslim {given ? quantityOf(given) : '—'} → aldığı {quantityOf(received)}
              </span>
            </div>
          );
        })}
      </div>
      <p className={styles.sender}>
        Kabul edersen teslim ustanın yazdığı gibi olur; zimmete ve stoğa bu yazılır.
      </p>
      <div className={styles.actions}>
        <Button variant="outlined" onClick={() => refuseDeliveryCorrection(session, request)}>
          Kabul etme
        </Button>
        <Button variant="contained" onClick={() => acceptCorrection(session, request)}>
          Düzeltmeyi kabul et
        </Button>
      </div>
    </article>
  );
}
