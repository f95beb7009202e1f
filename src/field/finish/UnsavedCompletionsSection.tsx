/*
 * Draws one card for each kept completion that was refused, and keeps the shared store up to date
 * while it is mounted. The effects load the person's completions and hand over each new list of
 * his jobs. The store then judges its entries against that list, and a changed entry comes back
 * through the shared value and redraws the cards.
 */
import Button from '@mui/material/Button';
import { useEffect } from 'react';
import { useAppState, useCurrentUser } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { sendCompletionAgain, unsavedCompletions } from '#/field/finish/saveJobCompletion';
import { sendUnsavedCompletionToOffice } from '#/field/finish/sendUnsavedCompletionToOffice';
import type { UnsavedCompletion } from '#/field/finish/unsavedCompletion';
import { keptText } from '#/field/finish/unsavedCompletionTexts';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { useSharedValue } from '#/kit/sharedValue';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import styles from './UnsavedCompletionsSection.module.css';

/** Finished jobs that the server didn't take. Nothing while there are none. */
export function UnsavedCompletionsSection() {
  const { id: uid } = useCurrentUser();
  const jobs = useLive(useAppState().ownJobs);
  // Entries still marked "gonderiliyor" stay hidden, as their outcome is open. A retry that moves
  // an entry off "reddedildi" therefore takes its card away until the next refusal.
  const refused = useSharedValue(unsavedCompletions.list).filter(({ durum }) => durum === 'reddedildi');
  // Effects run in their order here, and on mount this one has to be first: loading for a new
  // owner clears the store's job list, and follow waits for the promise that loading sets.
  useEffect(() => void unsavedCompletions.loadUnsavedCompletions(uid), [uid]);
  useEffect(() => void (jobs && unsavedCompletions.follow(jobs)), [jobs]);

  // Returning only after the hooks keeps their order the same on each render, and loading and
  // following go on while nothing is shown.
  if (refused.length === 0) return null;
  return (
    <div className={styles.cards}>
      {refused.map((completion) => (
        <UnsavedCompletionCard
          key={completion.randevuId}
          completion={completion}
          job={jobs?.records.find(({ id }) => id === completion.randevuId)}
        />
      ))}
    </div>
  );
}

interface UnsavedCompletionCardProps {
  completion: UnsavedCompletion;
  /** None when it isn't his any more. */
  job: AppointmentRecord | undefined;
}

/**
 * A job that is already "tamam" can't be tried again, only sent to the office. A job missing from
 * the list still gets both buttons, since undefined isn't "tamam".
 */
function UnsavedCompletionCard({ completion, job }: UnsavedCompletionCardProps) {
  const { repository } = useAppState();

  // The sending isn't awaited, so the message only says that it has started.
  function sendAgain() {
    sendCompletionAgain(repository, completion);
    showSnackMessage('Yeniden gönderiliyor…');
  }

  return (
    <section className={styles.card} aria-label="Kaydedilemeyen iş">
      <div className={styles.heading}>
        <h2>Kaydedilemeyen iş</h2>
        <StatusNote tone="hata">Telefonda saklı</StatusNote>
      </div>
      <p>{keptText(completion, job)}</p>
      {completion.kanitGonderildi && <p>Fotoğraflar işin geçmişine kanıt olarak eklendi; ofis görür.</p>}
      <div className={styles.actions}>
        <Button variant="contained" onClick={() => sendUnsavedCompletionToOffice(repository, completion)}>
          Ofise gönder
        </Button>
        {job?.durum !== 'tamam' && (
          <Button variant="outlined" onClick={sendAgain}>
            Yeniden dene
          </Button>
        )}
      </div>
    </section>
  );
}
