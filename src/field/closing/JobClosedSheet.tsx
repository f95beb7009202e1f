import Button from '@mui/material/Button';
import { useState } from 'react';
import type { ClosedJobLine } from '#/field/closing/closedJobTexts';
import { LabelledAction } from '#/kit/controls/LabelledAction';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { RowList } from '#/kit/frames/RowList';
import { formatMonthYear } from '#/kit/text/dates';
import type { Icon } from '#/kit/views/icon';
import { ListRow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import IconForm from '~icons/ic/outline-description';
import IconPayment from '~icons/ic/outline-payments';
import IconWarranty from '~icons/ic/outline-shield';
import IconCheck from '~icons/ic/round-check-circle';
import styles from './JobClosedSheet.module.css';

/** What is done next: the form is sent, the next maintenance planned, the device entered, one's own signature drawn. */
type ClosingChoice = 'gonder' | 'bakim' | 'cihaz' | 'imza';

interface JobClosedSheetProps {
  lines: readonly ClosedJobLine[];
  offersSending: boolean;
  nextMaintenance: Date | null;
  /** Nobody would be reminded of what was put in. */
  lacksDevice: boolean;
  lacksOwnSignature: boolean;
  close: (choice?: ClosingChoice) => void;
}

const icons: Record<ClosedJobLine['about'], Icon> = {
  payment: IconPayment,
  warranty: IconWarranty,
  form: IconForm,
};

/** Sums up a job that was just closed. */
export function JobClosedSheet({ close, lines, nextMaintenance, ...offers }: JobClosedSheetProps) {
  const [asksForSignature, setAsksForSignature] = useState(offers.lacksOwnSignature);
  return (
    <SheetFrame>
      <div className={styles.parts}>
        <h2 className={styles.title}>
          <IconCheck aria-hidden />
          İş kapandı
        </h2>
        <RowList>
          {lines.map(({ about, title, subtitle, badge }) => {
            const Picture = icons[about];
            return (
              <li key={about}>
                <ListRow
                  leading={<Picture aria-hidden />}
                  title={title}
                  detail={subtitle}
                  trailing={badge && <StatusNote tone="uyari">{badge}</StatusNote>}
                />
              </li>
            );
          })}
        </RowList>
        {offers.offersSending && (
          <LabelledAction label="Formu WhatsApp'tan gönder" onPressed={() => close('gonder')} />
        )}
        {nextMaintenance && (
          <Button onClick={() => close('bakim')}>
            Sonraki bakımı kur · {formatMonthYear(nextMaintenance)}
          </Button>
        )}
        {offers.lacksDevice && (
          <Button onClick={() => close('cihaz')}>Cihaz ekle · bakımı hatırlatılır</Button>
        )}
        {asksForSignature && (
          <section className={styles.signature}>
            <b>İmzan formlarda boş</b>
            <p>Bir kez ekle; her formda "Servis yetkilisi" yerine basılır.</p>
            <div>
              <Button variant="outlined" onClick={() => close('imza')}>
                İmzanı ekle
              </Button>
              <Button onClick={() => setAsksForSignature(false)}>Şimdi değil</Button>
            </div>
          </section>
        )}
      </div>
    </SheetFrame>
  );
}
