import Tooltip from '@mui/material/Tooltip';
import { type StatusTone, toneColors } from '#/kit/statusTone';
import { IconBadge } from '#/kit/views/IconBadge';
import type { Icon } from '#/kit/views/icon';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { type CompanyDocumentRecord, companyDocumentState } from '#/model/companyDocument';
import { companyDocumentRow } from '#/settings/companyPapers/companyDocumentTexts';
import IconExpired from '~icons/ic/outline-gpp-bad';
import IconExpiring from '~icons/ic/outline-gpp-maybe';
import IconPhoto from '~icons/ic/outline-photo';
import IconPdf from '~icons/ic/outline-picture-as-pdf';
import IconVerified from '~icons/ic/outline-verified';
import styles from './CompanyDocumentTile.module.css';

interface CompanyDocumentTileProps {
  document: CompanyDocumentRecord;
  today: Date;
  onTap: () => void;
}

const looks: Partial<Record<string, { icon: Icon; tone: StatusTone; ink: string }>> = {
  doldu: { icon: IconExpired, tone: 'hata', ink: 'var(--danger)' },
  yaklasiyor: { icon: IconExpiring, tone: 'uyari', ink: 'var(--warning)' },
};

export function CompanyDocumentTile({ document, today, onTap }: CompanyDocumentTileProps) {
  const { title, facts, expiry } = companyDocumentRow(document, today);
  const look = looks[companyDocumentState(document, today)];
  const colors = look && toneColors(look.tone);
  return (
    <div className={styles.card}>
      <ListRow
        isEntry
        leading={
          <IconBadge
            icon={look?.icon ?? IconVerified}
            {...(colors && { background: colors.background, foreground: colors.color })}
          />
        }
        title={title}
        detail={
          <>
            {facts}
            {facts && expiry && ' · '}
            {expiry && <b style={{ color: look?.ink, whiteSpace: 'nowrap' }}>{expiry}</b>}
          </>
        }
        trailing={
          <span className={styles.marks}>
            {document.pdf && (
              <Tooltip title="PDF başlığında görünür">
                <IconPdf aria-label="PDF başlığında görünür" />
              </Tooltip>
            )}
            {document.foto && <IconPhoto aria-label="Fotoğrafı var" />}
            {rowArrow}
          </span>
        }
        onTap={onTap}
      />
    </div>
  );
}
