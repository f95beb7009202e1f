/*
 * Renders one confirmation card for each request under a heading with their number. The answering
 * itself happens in the cards, which all get the same onAnswered callback.
 */
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { StatusNote } from '#/kit/views/StatusNote';
import { MaterialDeliveryConfirmCard } from '#/materials/technician/MaterialDeliveryConfirmCard';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import styles from './sections.module.css';

interface DeliveriesToConfirmProps {
  requests: readonly MaterialRequestRecord[];
  onAnswered: () => void;
}

/** Handed over, but in the vehicle only once it was counted. */
export function DeliveriesToConfirm({ requests, onAnswered }: DeliveriesToConfirmProps) {
  // Without requests the heading goes too, so the page shows no section with a zero in it.
  if (requests.length === 0) return null;
  return (
    <section className={styles.section}>
      <SectionHeading
        title="Onay bekleyen teslimler"
        trailing={<StatusNote tone="uyari">{requests.length}</StatusNote>}
      />
      {requests.map((request) => (
        <MaterialDeliveryConfirmCard key={request.id} request={request} onAnswered={onAnswered} />
      ))}
    </section>
  );
}
