import Tooltip from '@mui/material/Tooltip';
import { type StatusTone, toneColors } from '#/kit/statusTone';
import type { Icon } from '#/kit/views/icon';
import { NavigationCard } from '#/kit/views/NavigationCard';
import { type CompanyDocumentRecord, companyDocumentState } from '#/model/companyDocument';
import { companyDocumentRow } from '#/settings/companyPapers/companyDocumentTexts';
import IconExpired from '~icons/ic/outline-gpp-bad';
import IconExpiring from '~icons/ic/outline-gpp-maybe';
import IconPhoto from '~icons/ic/outline-photo';
import IconPdf from '~icons/ic/outline-picture-as-pdf';
import IconVerified from '~icons/ic/outline-verified';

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
  return (
    <NavigationCard
      icon={look?.icon ?? IconVerified}
      colors={look && toneColors(look.tone)}
      title={title}
      subtitle={
        <>
          {facts}
          {facts && expiry && ' · '}
          {expiry && <b style={{ color: look?.ink, whiteSpace: 'nowrap' }}>{expiry}</b>}
        </>
      }
      marks={
        (document.pdf || document.foto) && (
          <>
            {document.pdf && (
              <Tooltip title="PDF başlığında görünür">
                <IconPdf aria-label="PDF başlığında görünür" />
              </Tooltip>
            )}
            {document.foto && <IconPhoto aria-label="Fotoğrafı var" />}
          </>
        )
      }
      onTap={onTap}
    />
  );
}
