import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { useTrades } from '#/account/useTrades';
import { useLive } from '#/data/useLive';
import { approveJobHandover, sendMissingItemsToTechnician } from '#/field/review/decideOnWork';
import { ActionButton } from '#/kit/controls/ActionButton';
import type { AppointmentRecord } from '#/model/appointment';
import { awaitsDecision, canBeSentBack, hasOpenItems } from '#/model/awaitsDecision';
import { canUseServiceFormPdf } from '#/model/rights';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import IconAdd from '~icons/ic/outline-playlist-add';
import IconVerified from '~icons/ic/outline-verified';
import styles from './DecisionButtons.module.css';

/** The office's word on finished work. */
export function DecisionButtons({ appointment }: { appointment: AppointmentRecord }) {
  const session = useAppState();
  const { approvesJobs } = useRights();
  const business = useBusiness();
  const signs = canUseServiceFormPdf(useCurrentUser(), business);
  const device = useLive(session.devices)?.find(({ id }) => id === appointment.cihazId);
  const { shortcomings } = tradeExampleTexts(useTrades(), device);

  if (!awaitsDecision(appointment, business)) {
    const isWithTechnician = appointment.kontrol !== 'tamam' && hasOpenItems(appointment);
    return (
      isWithTechnician && <p className={styles.waits}>Usta eksikleri kapatınca iş yeniden kontrole gelir.</p>
    );
  }
  if (!approvesJobs) return null;
  const hasTechnician = canBeSentBack(appointment, business);
  const whoLeft = appointment.atananUid && `${appointment.atananAd || 'Önceki usta'} artık ekipte değil. `;
  return (
    <div>
      {!hasTechnician && (
        <p className={styles.waits}>{whoLeft}Eksik varsa yeni randevu ver, sonra teslimi onayla.</p>
      )}
      <div className={styles.buttons}>
        {hasTechnician && (
          <ActionButton
            variant="outlined"
            startIcon={<IconAdd />}
            onClick={() => sendMissingItemsToTechnician(session.repository, appointment.id, shortcomings)}
          >
            Eksik var
          </ActionButton>
        )}
        <ActionButton
          variant="contained"
          startIcon={<IconVerified />}
          onClick={() => approveJobHandover(session, appointment.id)}
        >
          Teslimi onayla
        </ActionButton>
      </div>
      {signs && (
        <p className={styles.note}>
          Onaylayınca kayıtlı imzan servis formuna "Servis yetkilisi" olarak basılır; form ancak bundan sonra
          müşteriye gönderilir.
        </p>
      )}
    </div>
  );
}
