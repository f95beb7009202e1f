import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { StatusNote } from '#/kit/views/StatusNote';
import { OpenRequestCard } from '#/materials/depot/OpenRequestCard';
import IconInventory from '~icons/ic/outline-inventory-2';
import styles from './DepotRequests.module.css';

/** The depot's own work: each request can be prepared and handed over right here. */
export function DepotRequests() {
  const requests = useLive(useAppState().openMaterialRequests);
  return (
    <section>
      <SectionHeading
        title="Malzeme talepleri"
        trailing={requests.length > 0 && <StatusNote tone="uyari">{requests.length}</StatusNote>}
      />
      {requests.length === 0 && (
        <IconNoticeRow
          icon={IconInventory}
          message="Bekleyen malzeme talebi yok. Usta sahadan ek malzeme isteyince burada görünür."
        />
      )}
      <div className={styles.cards}>
        {requests.map((request) => (
          <OpenRequestCard key={request.id} request={request} />
        ))}
      </div>
    </section>
  );
}
