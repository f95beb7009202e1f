import { ChecklistResultsCard } from '#/field/review/ChecklistResultsCard';
import { ControlStateBadge } from '#/field/review/ControlStateBadge';
import { DecisionButtons } from '#/field/review/DecisionButtons';
import { MissingItemsReview } from '#/field/review/MissingItemsReview';
import { PhotoRow } from '#/field/review/PhotoRow';
import { ProofPhotosSection } from '#/field/review/ProofPhotosSection';
import { SignatureCard } from '#/field/review/SignatureCard';
import { UsedMaterials } from '#/field/review/UsedMaterials';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageSubject } from '#/kit/frames/PageSubject';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatDayMonthTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { StatusNote } from '#/kit/views/StatusNote';
import type { AppointmentRecord } from '#/model/appointment';
import styles from './JobReview.module.css';

export function JobReview({ appointment }: { appointment: AppointmentRecord }) {
  const { fotolar, eksikler, kontrolSonuclari } = appointment;
  return (
    <PageColumn gap={16}>
      <Heading appointment={appointment} />
      <ControlStateBadge appointment={appointment} />
      {appointment.durum === 'tamam' && <SignatureCard appointment={appointment} />}
      {fotolar.length > 0 && (
        <section>
          <SectionHeading
            title="Bitmiş iş fotoğrafları"
            trailing={<StatusNote tone="sonuk">{fotolar.length}</StatusNote>}
          />
          <PhotoRow paths={fotolar.map(({ yol }) => yol)} size={96} />
        </section>
      )}
      <ProofPhotosSection photos={appointment.kanitFotolari} />
      {kontrolSonuclari.length > 0 && <ChecklistResultsCard appointment={appointment} />}
      {eksikler.length > 0 && <MissingItemsReview appointment={appointment} />}
      <UsedMaterials appointment={appointment} />
      <DecisionButtons appointment={appointment} />
    </PageColumn>
  );
}

function Heading({ appointment }: { appointment: AppointmentRecord }) {
  const { musteriAd, musteriAdres, zaman, atananAd, aciklama } = appointment;
  return (
    <div>
      <PageSubject>{musteriAd || 'Müşteri'}</PageSubject>
      <p className={styles.muted}>{joinNonBlankWithDot([formatDayMonthTime(zaman), atananAd, aciklama])}</p>
      {musteriAdres && <p className={styles.muted}>{musteriAdres}</p>}
    </div>
  );
}
