import { useBusiness } from '#/account/appState';
import { controlState } from '#/field/review/controlState';
import { toneColors } from '#/kit/statusTone';
import type { AppointmentRecord } from '#/model/appointment';
import styles from './ControlStateBadge.module.css';

export function ControlStateBadge({ appointment }: { appointment: AppointmentRecord }) {
  const { text, tone } = controlState(appointment, useBusiness());
  return (
    <p className={styles.badge} style={toneColors(tone)}>
      {text}
    </p>
  );
}
