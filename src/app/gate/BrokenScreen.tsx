import Button from '@mui/material/Button';
import { GateMessageScreen } from '#/app/gate/GateMessageScreen';
import { sharedValue, useSharedValue } from '#/kit/sharedValue';
import { isRoomMissing } from '#/platform/missingRoom';
import IconBroken from '~icons/ic/outline-report-problem';
import IconRefresh from '~icons/ic/round-refresh';

/** The browser has no room left. The database client then stops for good, often without failing any page. */
export const roomIsMissing = sharedValue(false);

const look = (reason: unknown) => {
  if (isRoomMissing(reason)) roomIsMissing.set(true);
};
window.addEventListener('error', ({ error }) => look(error));
window.addEventListener('unhandledrejection', ({ reason }) => look(reason));

/** In place of everything, when nothing else can be shown. */
export function BrokenScreen() {
  const isFull = useSharedValue(roomIsMissing);
  return (
    <GateMessageScreen
      icon={IconBroken}
      title={isFull ? 'Tarayıcıda yer kalmadı' : 'Uygulama açılamadı'}
      canSignOut={false}
      extra={
        <Button
          variant="contained"
          startIcon={<IconRefresh />}
          // The database client starts only once in the life of a page.
          onClick={() => window.location.reload()}
        >
          Yeniden dene
        </Button>
      }
    >
      {isFull
        ? 'Kayıtlar bu tarayıcıda saklanamıyor. Cihazda ya da tarayıcının site verilerinde yer aç, sonra yeniden dene. Uygulamanın verilerini silme: gönderilmemiş işlerin orada durur.'
        : 'Beklenmeyen bir sorun çıktı. Kaydettiklerin duruyor; yeniden dene.'}
    </GateMessageScreen>
  );
}
