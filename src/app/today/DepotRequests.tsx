/*
 * Shows the depot two live lists from the session: corrections that technicians ask for, then open
 * material requests. Each entry gets a card of its own to deal with it. The two lists behave
 * differently when empty, since corrections vanish with their heading and requests leave a notice
 * in their place.
 */
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { StatusNote } from '#/kit/views/StatusNote';
import { CorrectionRequestCard } from '#/materials/depot/CorrectionRequestCard';
import { OpenRequestCard } from '#/materials/depot/OpenRequestCard';
import IconInventory from '~icons/ic/outline-inventory-2';
import styles from './DepotRequests.module.css';

/** The depot's own work, answered right here. Material that a technician counted differently is in nobody's books. */
export function DepotRequests() {
  const { openMaterialRequests, correctionRequests } = useAppState();
  // Both lists are measured and mapped without a check, so the session has to hand out arrays,
  // even before there is anything in them.
  const requests = useLive(openMaterialRequests);
  const corrections = useLive(correctionRequests);
  // The number beside the requests is left out at zero, where the notice already says that nothing
  // waits. Corrections need no such test, as their whole block depends on there being some.
  return (
    <section>
      {corrections.length > 0 && (
        <>
          <SectionHeading
            title="Ustanın düzeltme istedikleri"
            trailing={<StatusNote tone="uyari">{corrections.length}</StatusNote>}
          />
          <div className={styles.cards}>
            {corrections.map((request) => (
              <CorrectionRequestCard key={request.id} request={request} />
            ))}
          </div>
        </>
      )}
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
