/*
 * Draws one job as a card and offers the single step that leads on from its present state. The
 * state decides most of what is shown: the label of the button, the customer's note, the photo
 * banner, and the tools that belong to open work only. The press itself is handled by
 * useAdvanceFieldJob, while contact, missing items and material are left to their own components.
 * Memoized, so it is drawn again only when a prop or something its hooks follow changes.
 */
import { memo } from 'react';
import { ChecklistPreviewTile } from '#/field/checklists/ChecklistPreviewTile';
import { ExtraMaterialButton } from '#/field/finish/ExtraMaterialButton';
import { FieldContact } from '#/field/home/FieldContact';
import { FieldMaterial } from '#/field/home/FieldMaterial';
import { fieldJobState, surveyNoteText, workLine } from '#/field/home/fieldJobTexts';
import { MissingItems } from '#/field/home/MissingItems';
import { useAdvanceFieldJob } from '#/field/home/useAdvanceFieldJob';
import { PendingPhotosBanner } from '#/field/photos/PendingPhotosBanner';
import { ToWorkshopButton } from '#/field/workshop/ToWorkshopButton';
import { ActionButton } from '#/kit/controls/ActionButton';
import { IconLine } from '#/kit/views/IconLine';
import { StatusNote } from '#/kit/views/StatusNote';
import { UrgentTitle } from '#/kit/views/UrgentTitle';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen, isOpenUrgentAppointment, isSurveyAppointment } from '#/model/appointmentState';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import IconBuild from '~icons/ic/outline-build';
import IconPlace from '~icons/ic/outline-place';
import IconSearch from '~icons/ic/outline-search';
import IconNote from '~icons/ic/outline-sticky-note-2';
import IconChecklist from '~icons/ic/round-checklist';
import IconFlag from '~icons/ic/round-flag';
import IconNavigation from '~icons/ic/round-navigation';
import IconPlay from '~icons/ic/round-play-arrow';
import styles from './FieldJobCard.module.css';

/**
 * Compared one by one by memo, by identity for objects: a new requests array draws the card again
 * even if its contents are the same.
 */
interface FieldJobCardProps {
  job: AppointmentRecord;
  /** When it is due: its hour, with the day where the card stands under another one. */
  time: string;
  /** The material for this job, newest first. */
  requests: readonly MaterialRequestRecord[];
  /**
   * Marks the card and fills its button; other cards have the same button, only outlined.
   */
  isCurrent: boolean;
}

/**
 * Keyed by the state the job is in, with the label of the step that leaves it: a job that is
 * 'bekliyor' offers "Yola çıktım".
 */
const nextSteps = {
  bekliyor: { label: 'Yola çıktım', icon: IconNavigation },
  yolda: { label: 'Başladım', icon: IconPlay },
  basladi: { label: 'İşi bitirdim', icon: IconFlag },
} as const;
const surveyEnd = { label: 'Keşfi bitirdim', icon: IconChecklist };

function nextStepOf(job: AppointmentRecord) {
  // A survey differs only in its last step; setting out and starting are the same as for other
  // work.
  if (job.durum === 'basladi' && isSurveyAppointment(job)) return surveyEnd;
  // Finished and cancelled jobs have no next step, and so no button. Ruling them out here also
  // lets the compiler accept durum as a key of nextSteps; a new state would need an entry there or
  // an exception here.
  return job.durum === 'tamam' || job.durum === 'iptal' ? undefined : nextSteps[job.durum];
}

/** A job as its technician needs it: when, who, where, what, and the next step under his thumb. */
export const FieldJobCard = memo(function FieldJobCard(props: FieldJobCardProps) {
  const { job, time, requests, isCurrent } = props;
  const advance = useAdvanceFieldJob(job, requests);
  const state = fieldJobState(job);
  const work = workLine(job);
  const name = job.musteriAd || 'Müşteri';
  const next = nextStepOf(job);
  // A survey is left out even while open: the checklist, extra material and the workshop button
  // are for the actual work.
  const isOpenWork = isAppointmentOpen(job) && !isSurveyAppointment(job);

  // The checklist is chosen with a conditional rather than &&, because React would print the 0 of
  // an empty list. The photo banner waits for 'tamam' and gets the photos of the work together
  // with those of the missing items; empty paths are dropped, as an item can be closed without a
  // photo.
  return (
    <article className={isCurrent ? `${styles.card} ${styles.current}` : styles.card} aria-label={name}>
      <div className={styles.top}>
        <time className={styles.time}>{time}</time>
        <StatusNote tone={state.tone}>{state.text}</StatusNote>
      </div>
      <h3 className={styles.name}>
        <UrgentTitle urgent={isOpenUrgentAppointment(job)} maxLines={2}>
          {name}
        </UrgentTitle>
      </h3>
      <div className={styles.rest}>
        {job.musteriAdres.trim() && <IconLine icon={IconPlace}>{job.musteriAdres.trim()}</IconLine>}
        {isAppointmentOpen(job) && job.musteriNot && <IconLine icon={IconNote}>{job.musteriNot}</IconLine>}
        {work && <IconLine icon={IconBuild}>{work}</IconLine>}
        {job.durum === 'tamam' && <PendingPhotosBanner paths={photoPaths(job)} />}
        <FieldContact job={job} />
        {isOpenWork && job.kontrolListesi?.maddeler.length ? (
          <ChecklistPreviewTile checklist={job.kontrolListesi} />
        ) : null}
        <MissingItems job={job} />
        <FieldMaterial job={job} requests={requests} />
        {job.kesifNotu && <IconLine icon={IconSearch}>{surveyNoteText(job)}</IconLine>}
        {isOpenWork && (
          <div className={styles.more}>
            <ExtraMaterialButton job={job} requests={requests} />
            <ToWorkshopButton job={job} />
          </div>
        )}
        {next && (
          <ActionButton
            variant={isCurrent ? 'contained' : 'outlined'}
            fullWidth
            className={styles.next}
            startIcon={<next.icon />}
            onClick={advance}
          >
            {next.label}
          </ActionButton>
        )}
      </div>
    </article>
  );
});

/** Of the finished work, and of what the final check had sent back. */
const photoPaths = ({ fotolar, eksikler }: AppointmentRecord) =>
  [...fotolar.map(({ yol }) => yol), ...eksikler.map(({ foto }) => foto)].filter((path) => path !== '');
