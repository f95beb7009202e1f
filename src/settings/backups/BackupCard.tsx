import { type MenuAction, MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { IconBadge } from '#/kit/views/IconBadge';
import type { Icon } from '#/kit/views/icon';
import { ListRow } from '#/kit/views/ListRow';
import type { BackupEntry } from '#/settings/backups/backupEntry';
import { backupDetail, backupMoment } from '#/settings/backups/backupTexts';
import IconDelete from '~icons/ic/outline-delete';
import IconDocument from '~icons/ic/outline-description';
import IconDownload from '~icons/ic/outline-file-download';
import IconHistory from '~icons/ic/outline-history';
import IconNight from '~icons/ic/outline-nightlight';
import IconRestore from '~icons/ic/outline-restore';
import IconByHand from '~icons/ic/outline-touch-app';
import styles from './BackupCard.module.css';

const kindIcons: Record<string, Icon> = {
  gece: IconNight,
  'silinmeden-once': IconDelete,
  'geri-yukleme-oncesi': IconRestore,
  elle: IconByHand,
};

interface BackupCardProps {
  backup: BackupEntry;
  /** The account itself is gone. */
  isDeleted: boolean;
  disabled: boolean;
  onDownload: () => void;
  /** `whole`: the account becomes what it was then. */
  onRestore: (whole: boolean) => void;
}

export function BackupCard({ backup, isDeleted, disabled, onDownload, onRestore }: BackupCardProps) {
  const actions: MenuAction[] = [
    { label: 'İndir (.json)', icon: IconDownload, onSelected: onDownload },
    {
      label: isDeleted ? 'Hesabı geri getir' : 'Eksikleri geri getir',
      icon: IconRestore,
      onSelected: () => onRestore(false),
    },
  ];
  if (!isDeleted) {
    actions.push({
      label: 'Bu yedeğe döndür',
      icon: IconHistory,
      destructive: true,
      onSelected: () => onRestore(true),
    });
  }
  return (
    <div className={styles.card}>
      <ListRow
        leading={<IconBadge icon={kindIcons[backup.tur] ?? IconDocument} />}
        title={backupMoment(backup)}
        detail={backupDetail(backup)}
        isShort
        trailing={<MoreActionsMenu tooltip="Bu yedekle" actions={actions} disabled={disabled} />}
      />
    </div>
  );
}
