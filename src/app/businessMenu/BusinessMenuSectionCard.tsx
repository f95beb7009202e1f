import type { BusinessMenuEntry } from '#/app/businessMenu/businessMenuEntries';
import { toneColors } from '#/kit/statusTone';
import { IconBadge } from '#/kit/views/IconBadge';
import IconChevronRight from '~icons/ic/round-chevron-right';
import styles from './BusinessMenuSectionCard.module.css';

type Row = Pick<BusinessMenuEntry, 'icon' | 'title' | 'attention'> & { key: string; subtitle?: string };

interface BusinessMenuSectionCardProps<Entry> {
  entries: Entry[];
  onTap: (entry: Entry) => void;
}

/** The entries of one section, a row each. */
export function BusinessMenuSectionCard<Entry extends Row>(card: BusinessMenuSectionCardProps<Entry>) {
  return (
    <div className={styles.card}>
      {card.entries.map((entry) => (
        <button key={entry.key} type="button" className={styles.row} onClick={() => card.onTap(entry)}>
          <IconBadge icon={entry.icon} />
          <span className={styles.texts}>
            <span className={styles.title}>{entry.title}</span>
            {entry.subtitle && (
              <span
                className={styles.subtitle}
                style={entry.attention ? { color: toneColors('uyari').color } : undefined}
              >
                {entry.subtitle}
              </span>
            )}
          </span>
          <IconChevronRight className={styles.chevron} aria-hidden />
        </button>
      ))}
    </div>
  );
}
