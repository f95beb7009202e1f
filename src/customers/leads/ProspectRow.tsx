import IconButton from '@mui/material/IconButton';
import { leadRowTexts } from '#/customers/leads/leadRowTexts';
import { callPhone, openWhatsAppChat } from '#/kit/outside/outside';
import { StatusNote } from '#/kit/views/StatusNote';
import type { LeadRecord } from '#/model/lead';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import styles from './ProspectRow.module.css';

interface ProspectRowProps {
  lead: LeadRecord;
  now: Date;
  onTap: () => void;
}

export function ProspectRow({ lead, now, onTap }: ProspectRowProps) {
  const { name, detail, state, meeting, wish, note } = leadRowTexts(lead, now);
  const hasPhone = lead.tel !== '';
  return (
    <article className={styles.card} aria-label={name}>
      <button type="button" className={styles.texts} onClick={onTap}>
        <span className={styles.name}>{name}</span>
        {detail && <span className={styles.muted}>{detail}</span>}
        <span className={styles.marks}>
          <StatusNote tone={state.tone}>{state.text}</StatusNote>
          {meeting && <StatusNote tone="uyari">{meeting}</StatusNote>}
        </span>
        {wish && <span className={styles.wish}>{wish}</span>}
        {note && <span className={styles.note}>{note}</span>}
      </button>
      <div className={styles.contact}>
        <IconButton aria-label="Ara" disabled={!hasPhone} onClick={() => callPhone(lead.tel)}>
          <IconCall />
        </IconButton>
        <IconButton
          aria-label="WhatsApp"
          className={hasPhone ? styles.whatsApp : undefined}
          disabled={!hasPhone}
          onClick={() => openWhatsAppChat(lead.tel)}
        >
          <IconChat />
        </IconButton>
      </div>
    </article>
  );
}
