import { checklistSummary, itemKindLabel } from '#/field/checklists/checklistTexts';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { rowArrow } from '#/kit/views/ListRow';
import type { Checklist } from '#/model/checklist';
import styles from './ChecklistPreviewTile.module.css';

/** What will have to be filled in at the end of a job, before it begins. */
export function ChecklistPreviewTile({ checklist }: { checklist: Checklist }) {
  const { title, detail } = checklistSummary(checklist);
  return (
    <button
      type="button"
      className={styles.tile}
      onClick={() => openDialog(ChecklistPreviewSheet, { checklist })}
    >
      <span className={styles.badge} aria-hidden>
        {checklist.maddeler.length}
      </span>
      <span className={styles.texts}>
        <b>{title}</b>
        {detail && <small>{detail}</small>}
      </span>
      {rowArrow}
    </button>
  );
}

function ChecklistPreviewSheet({ checklist }: { checklist: Checklist }) {
  return (
    <SheetFrame title={checklist.ad || 'Kontrol listesi'}>
      <p className={styles.note}>İşi bitirirken doldurursun; * zorunlu.</p>
      <ol className={styles.items}>
        {checklist.maddeler.map((item, index) => (
          <li key={index}>
            <span className={styles.number} aria-hidden>
              {index + 1}
            </span>
            <span className={styles.texts}>
              {item.baslik}
              {item.zorunlu && ' *'}
              <small>{item.birim ? `${itemKindLabel(item)} · ${item.birim}` : itemKindLabel(item)}</small>
            </span>
          </li>
        ))}
      </ol>
    </SheetFrame>
  );
}
