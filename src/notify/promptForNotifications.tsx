import Button from '@mui/material/Button';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { isSalesRepresentative, type UserRecord } from '#/model/user';
import { isToldOfWork } from '#/notify/isToldOfWork';
import {
  markNotificationsAsked,
  refreshNotificationPermissionState,
  requestNotificationPermission,
} from '#/notify/notificationPermission';
import { isPhone } from '#/platform/isPhone';
import styles from './promptForNotifications.module.css';

interface NotificationPrompt {
  title: string;
  body: string;
}

const technicianPrompt: NotificationPrompt = {
  title: 'Sana iş verilince haber verelim mi?',
  body: 'Yeni iş, saat değişikliği, iptal ve "Malzemen hazır" telefonuna bildirim olarak gelir.',
};

function officePrompt(business: UserRecord): NotificationPrompt {
  if (isSalesRepresentative(business)) {
    return {
      title: 'Teklif dönüşlerini haber verelim mi?',
      body: 'Dönüş günü gelen teklifler ve yarının görüşmeleri telefonuna bildirim olarak gelir.',
    };
  }
  return business.isletme
    ? {
        title: 'İşletmedeki gelişmeleri haber verelim mi?',
        body: 'Onay bekleyen teklif, biten iş, malzeme talebi ve yarının işleri telefonuna bildirim olarak gelir.',
      }
    : {
        title: 'Yarının işlerini haber verelim mi?',
        body: 'Akşam yarının işleri, sabah bakımı gelen cihazlar ve ödeme günleri telefonuna bildirim olarak gelir.',
      };
}

/** What a phone can do without messages. */
const reminderPrompt: NotificationPrompt = {
  title: 'Yarının işlerini haber verelim mi?',
  body: 'Yarının işleri akşam telefonuna bildirim olarak gelir.',
};

/** Promises what this person's phone will tell. */
export function workPrompt(business: UserRecord, isTechnician: boolean): NotificationPrompt {
  if (!isToldOfWork(business)) return reminderPrompt;
  return isTechnician ? technicianPrompt : officePrompt(business);
}

/**
 * Our own question, once: the system asks only those who said yes, and so can't be refused for good by somebody
 * who never learned what for. A browser is asked from its settings card.
 */
export async function promptForNotifications(
  prompt: NotificationPrompt,
  isStillThere: () => boolean,
): Promise<void> {
  if (!isPhone()) return;
  if ((await refreshNotificationPermissionState()) !== 'sorulmadi' || !isStillThere()) return;
  const wanted = await openDialog(PromptSheet, { prompt });
  if (wanted) await requestNotificationPermission();
  else await markNotificationsAsked();
}

function PromptSheet({ prompt, close }: { prompt: NotificationPrompt; close: (isWanted?: boolean) => void }) {
  return (
    <SheetFrame title={prompt.title} width={480}>
      <p className={styles.body}>{prompt.body}</p>
      <div className={styles.answers}>
        <Button variant="contained" onClick={() => close(true)}>
          Evet, haber ver
        </Button>
        <Button onClick={() => close(false)}>Şimdi değil</Button>
      </div>
      <p className={styles.note}>Telefonun izin penceresi yalnız "Evet"te açılır.</p>
    </SheetFrame>
  );
}
