import { useAppState, useBusiness } from '#/account/appState';
import { showIntake } from '#/field/workshop/intakeActions';
import { intakeRowDetail, intakeTitle } from '#/field/workshop/intakeTexts';
import { IconBadge } from '#/kit/views/IconBadge';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import type { WorkshopIntake } from '#/model/workshopIntake';
import IconReturned from '~icons/ic/outline-assignment-turned-in';
import IconRepair from '~icons/ic/outline-home-repair-service';
import IconReady from '~icons/ic/outline-notifications-active';
import styles from './IntakeCard.module.css';

const icons = { atolyede: IconRepair, hazir: IconReady, iade: IconReturned };

export function IntakeCard({ intake }: { intake: WorkshopIntake }) {
  const { repository } = useAppState();
  const business = useBusiness();
  return (
    <div className={styles.card}>
      <ListRow
        isEntry
        leading={<IconBadge icon={icons[intake.durum]} />}
        title={intakeTitle(intake)}
        detail={<span className={styles.detail}>{intakeRowDetail(intake, business)}</span>}
        trailing={rowArrow}
        onTap={() => showIntake(repository, intake)}
      />
    </div>
  );
}
