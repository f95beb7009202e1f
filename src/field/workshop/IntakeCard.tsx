import { useAppState, useBusiness } from '#/account/appState';
import { showIntake } from '#/field/workshop/intakeActions';
import { intakeRowDetail, intakeTitle } from '#/field/workshop/intakeTexts';
import { NavigationCard } from '#/kit/views/NavigationCard';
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
    <NavigationCard
      icon={icons[intake.durum]}
      title={intakeTitle(intake)}
      subtitle={<span className={styles.detail}>{intakeRowDetail(intake, business, new Date())}</span>}
      onTap={() => showIntake(repository, intake)}
    />
  );
}
