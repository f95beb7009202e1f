import type { BusinessMenuEntry } from '#/app/businessMenu/businessMenuEntries';
import { toneColors } from '#/kit/statusTone';
import { IconBadge } from '#/kit/views/IconBadge';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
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
        <div key={entry.key} className={styles.entry}>
          <ListRow
            isEntry
            leading={<IconBadge icon={entry.icon} />}
            title={entry.title}
            detail={
              entry.attention ? (
                <span style={{ color: toneColors('uyari').color }}>{entry.subtitle}</span>
              ) : (
                entry.subtitle
              )
            }
            trailing={rowArrow}
            onTap={() => card.onTap(entry)}
          />
        </div>
      ))}
    </div>
  );
}
