/*
 * Holds the form with which a technician finishes a job and joins its sections to photos,
 * material, signature and the final save. Each section reports a change through `change`, the new
 * form is saved to the draft, and `finishOf` derives from form, job, photo states and material
 * what the bar and the sections show. The marks `data-missing` in the sections tie a blocker to
 * its place on the page. The draft outlives leaving the page and is dropped only after a finish
 * that succeeded.
 */
import { useEffect, useRef, useState } from 'react';
import { useAppState, useCurrentUser } from '#/account/appState';
import { serviceFormSignaturePage } from '#/contracts/pages';
import { useLive } from '#/data/useLive';
import { ChecklistSection } from '#/field/finish/ChecklistSection';
import { DevicesSection } from '#/field/finish/DevicesSection';
import { FinishBar } from '#/field/finish/FinishBar';
import type { FinishDraft } from '#/field/finish/finishDraft';
import type { FinishForm } from '#/field/finish/finishForm';
import { finishJobOnSite } from '#/field/finish/finishJobOnSite';
import {
  canFinishJob,
  finishBlockers,
  finishOf,
  isFinishBegun,
  type MissingPart,
} from '#/field/finish/finishState';
import { MaterialSections } from '#/field/finish/MaterialSections';
import { PhotosSection } from '#/field/finish/PhotosSection';
import { SignatureSection } from '#/field/finish/SignatureSection';
import { withAllUsed } from '#/field/finish/usedMaterial';
import { useFinishPhotos } from '#/field/finish/useFinishPhotos';
import { useJobMaterial } from '#/field/finish/useJobMaterial';
import { notYours } from '#/field/ownVisitAsItStands';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageSubject } from '#/kit/frames/PageSubject';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { pushScreen } from '#/kit/pages/pageStack';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { usePage } from '#/kit/pages/usePage';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { Problem } from '#/kit/views/Problem';
import { MaterialDeliveryConfirmCard } from '#/materials/technician/MaterialDeliveryConfirmCard';
import type { AppointmentRecord } from '#/model/appointment';
import { visitIsOver } from '#/model/appointmentState';
import { customerNameForDocuments, findCustomerById } from '#/model/customer';
import { toBase64 } from '#/platform/base64';
import styles from './JobFinishScreen.module.css';

interface JobFinishScreenProps {
  job: AppointmentRecord;
  /** By the office, which has given it to a colleague. */
  isTaken: boolean;
  /** What the phone still had of this job. */
  typed: FinishForm;
  draft: FinishDraft;
}

export function JobFinishScreen({ job, isTaken, typed, draft }: JobFinishScreenProps) {
  const { repository, customers } = useAppState();
  const { id: uid } = useCurrentUser();
  const page = usePage<boolean>();
  // `typed` is only the starting value: a later one from the parent wouldn't replace what is on
  // the screen.
  const [form, setForm] = useState(typed);
  const [quantitiesWanted, setQuantitiesWanted] = useState(false);
  // Takes a function of the form as it stands, because some changes come late, from a photo or
  // another page. Only the returned fields are replaced: a new signature leaves answers typed in
  // the meantime alone.
  const change = (changes: (form: FinishForm) => Partial<FinishForm>) =>
    setForm((before) => ({ ...before, ...changes(before) }));
  // Compared by identity, so the draft just read isn't written straight back. From the first
  // change on, every new form is saved.
  useEffect(() => void (form !== typed && draft.save(form)), [form, typed, draft]);

  const photoActions = useFinishPhotos(
    job.id,
    form.photos,
    (photos) => change((before) => ({ photos: photos(before.photos) })),
    draft,
  );
  const material = useJobMaterial(job);
  // Derived anew on each render and never stored, so hint, count and rows can't drift away from
  // the form.
  const finish = finishOf(job, form, { photoStates: photoActions.states, material, uid, quantitiesWanted });
  const { hint, part, count } = finishBlockers(finish);
  const content = useRef<HTMLDivElement>(null);
  // Until the customers are loaded, or if this one isn't among them, `takeCustomerSignature`
  // relies on what the job itself says of him.
  const customer = findCustomerById(useLive(customers) ?? [], job.musteriId);
  const work = joinNonBlankWithDot([job.aciklama.trim(), job.cihazBaslik]);
  // A job taken away comes before a cancelled one. It is told on the page as a warning; the form
  // stays open for typing.
  const objection = isTaken ? notYours : job.durum === 'iptal' && visitIsOver(job);

  // Goes to the first place with this mark, in the order of the page. The focus must not scroll,
  // or it could undo the centring; where nothing carries the mark, nothing happens.
  const showMissing = (missing: MissingPart) => {
    const place = content.current?.querySelector(`[data-missing="${missing}"]`);
    place?.scrollIntoView({ block: 'center' });
    place?.querySelector<HTMLElement>('input, textarea, button')?.focus({ preventScroll: true });
  };
  // An effect, because the rows can show the new state only after `finishOf` has run with the
  // flag. Nothing sets the flag back, so this jump comes once while the screen is open.
  useEffect(() => {
    if (quantitiesWanted) showMissing('miktar');
  }, [quantitiesWanted]);

  // A name given at an earlier signing is offered again; otherwise the one for documents is made
  // from the customer's name and whether it is a company.
  async function takeCustomerSignature() {
    const isCompany = customer ? customer.isletme : job.musteriIsletme;
    const signed = await pushScreen(serviceFormSignaturePage, {
      signerName: form.signer || customerNameForDocuments(job.musteriAd, isCompany),
      summary: job.aciklama.trim(),
    });
    // Picture and name change together, so the name shown is the one given with that signature.
    // Leaving without signing keeps the earlier pair.
    if (signed) change(() => ({ signature: toBase64(signed.png), signer: signed.name }));
  }

  // A ref, because the farewell message below reads it while the page goes away, when a new state
  // would come too late.
  const isFinished = useRef(false);
  // The callbacks let `finishJobOnSite` act on this form while it is still running: mark the
  // quantities as wanted, or fill in all that was delivered.
  async function finishJob() {
    isFinished.current = await finishJobOnSite(repository, finish, {
      isOpen: page.isOpen,
      wantQuantities: () => setQuantitiesWanted(true),
      fillQuantities: () => change(({ used }) => ({ used: withAllUsed(used, finish.delivered) })),
    });
    // Without success both page and draft stay, and he can try again. After it the page closes
    // first and the draft with its photos is dropped behind it.
    if (!isFinished.current) return;
    page.close(true);
    await draft.drop(form.photos);
  }

  // Only a photo that is still `yukleniyor` holds him back; one that ended in `hata` doesn't.
  useLeaveGuard({
    holds: () => photoActions.states.includes('yukleniyor'),
    refused: () => showSnackMessage('Fotoğraf yükleniyor, birazdan çıkabilirsin.'),
  });
  // An emergency may call him away at any moment: the draft waits until he comes back.
  useEffect(() => () => {
    // With no dependency list this cleanup runs after every render too, and `isOpen` sorts those
    // runs out. In return the last one knows the latest `finish`: a form not begun, or a job that
    // was finished, leaves without a message.
    if (page.isOpen() || isFinished.current || !isFinishBegun(finish)) return;
    showSnackMessage('İş bitmedi; yazdıkların ve fotoğrafların telefonda duruyor.');
  });

  return (
    <>
      <PageWidthBox>
        <PageColumn gap={26} ref={content}>
          <div>
            <PageSubject>{job.musteriAd || 'Müşteri'}</PageSubject>
            {work && <p className={styles.work}>{work}</p>}
            <Problem>{objection && `${objection} Devam etmeden ofisle görüş.`}</Problem>
          </div>
          <PhotosSection photos={form.photos} actions={photoActions} />
          {material.unconfirmed.map((request) => (
            <div key={request.id} data-missing={'teslim' satisfies MissingPart}>
              <MaterialDeliveryConfirmCard request={request} />
            </div>
          ))}
          <MaterialSections finish={finish} uid={uid} change={change} />
          {job.kontrolListesi && job.kontrolListesi.maddeler.length > 0 && (
            <ChecklistSection
              checklist={job.kontrolListesi}
              answers={form.answers}
              onAnswer={(question, answer) =>
                change(({ answers }) => ({ answers: { ...answers, [question]: answer } }))
              }
            />
          )}
          {repository.isBusinessAccount && (
            <>
              <DevicesSection
                devices={form.devices}
                onAdd={(device) => change(({ devices }) => ({ devices: [...devices, device] }))}
                onRemove={(device) =>
                  change(({ devices }) => ({ devices: devices.filter((one) => one !== device) }))
                }
              />
              <SignatureSection image={form.signature} signer={form.signer} onTake={takeCustomerSignature} />
            </>
          )}
        </PageColumn>
      </PageWidthBox>
      <FinishBar
        hint={hint}
        missing={count}
        onShowMissing={part && (() => showMissing(part))}
        canFinish={canFinishJob(finish)}
        onFinish={finishJob}
      />
    </>
  );
}
