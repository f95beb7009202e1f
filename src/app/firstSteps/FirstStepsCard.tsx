import Button from '@mui/material/Button';
import { useEffect, useMemo } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { completedFirstSteps, firstStepsForMember, type OnboardingStep } from '#/app/firstSteps/steps';
import { useDoneSteps } from '#/app/firstSteps/useDoneSteps';
import { useLive } from '#/data/useLive';
import { useNow } from '#/kit/useNow';
import { isEmployeeUser } from '#/model/user';
import IconCheck from '~icons/ic/round-check';
import IconChevronRight from '~icons/ic/round-chevron-right';
import styles from './FirstStepsCard.module.css';

/** What somebody new does first. It goes when all is done, after a month, and for the day when he says so. */
export function FirstStepsCard() {
  const person = useCurrentUser();
  const business = useBusiness();
  const now = useNow();
  const { done: stored, isHidden, markFirstStepsDone, hideFirstStepsForToday } = useDoneSteps(person.id, now);
  const steps = useMemo(() => firstStepsForMember(person, business), [person, business]);
  const facts = useFirstStepFacts();
  const done = stored ? completedFirstSteps(steps, stored, facts) : [];
  const newlyDone = done.filter((key) => !stored?.has(key)).join(' ');

  useEffect(() => {
    if (newlyDone) markFirstStepsDone(newlyDone.split(' '));
  }, [newlyDone]);

  if (!stored || isHidden || done.length === steps.length) return null;

  async function take({ key, open, isDone }: OnboardingStep) {
    await open?.(business);
    if (!isDone) markFirstStepsDone([key]);
  }

  return (
    <section className={styles.card}>
      <div className={styles.heading}>
        <h2 className={styles.title}>İlk adımların</h2>
        <span className={styles.count}>
          {done.length} / {steps.length}
        </span>
      </div>
      <div className={styles.track}>
        <div className={styles.bar} style={{ width: `${(done.length * 100) / steps.length}%` }} />
      </div>
      <ol className={styles.steps}>
        {steps.map((step, place) => (
          <li key={step.key}>
            <FirstStepRow
              step={step}
              number={place + 1}
              isDone={done.includes(step.key)}
              onTap={step.open && (() => take(step))}
            />
          </li>
        ))}
      </ol>
      <Button className={styles.later} onClick={hideFirstStepsForToday}>
        Sonra göster
      </Button>
    </section>
  );
}

function useFirstStepFacts() {
  const session = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const sentQuotes = useLive(session.sentQuotes);
  const ownJobs = useLive(session.ownJobs);
  const openAppointments = useLive(session.openAppointments);
  return {
    userId: person.id,
    business,
    customers: useLive(session.customers) ?? [],
    appointments: ownJobs?.records ?? openAppointments ?? [],
    hasStock: (useLive(session.activeStockCards) ?? []).length > 0,
    hasQuote: isEmployeeUser(person)
      ? sentQuotes.some((one) => one.hazirlayanUid === person.id)
      : business.sonTeklifNo >= 1 || sentQuotes.length > 0,
  };
}

interface FirstStepRowProps {
  step: OnboardingStep;
  number: number;
  isDone: boolean;
  onTap: (() => unknown) | undefined;
}

function FirstStepRow({ step, number, isDone, onTap }: FirstStepRowProps) {
  if (isDone) {
    return (
      <div className={styles.done}>
        <span className={styles.number}>
          <IconCheck aria-hidden />
        </span>
        <span className={styles.texts}>
          <s>{step.title}</s>
          <span className={styles.hint}>Bitti</span>
        </span>
      </div>
    );
  }
  const content = (
    <>
      <span className={styles.number}>{number}</span>
      <span className={styles.texts}>
        <b>{step.title}</b>
        <span className={styles.hint}>{step.hint}</span>
      </span>
      {onTap && <IconChevronRight className={styles.arrow} aria-hidden />}
    </>
  );
  return onTap ? (
    <button type="button" className={styles.step} onClick={onTap}>
      {content}
    </button>
  ) : (
    <div className={styles.step}>{content}</div>
  );
}
