import Button from '@mui/material/Button';
import { GateMessageScreen } from '#/app/gate/GateMessageScreen';
import { openDownloadPage } from '#/app/gate/openDownloadPage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { buildNumber } from '#/platform/buildNumber';
import { supportPhone } from '#/platform/deployment';
import IconDownload from '~icons/ic/outline-download';
import IconSystemUpdate from '~icons/ic/outline-system-update';

export function UpdateRequiredScreen({ message, canSignOut }: { message: string; canSignOut: boolean }) {
  return (
    <GateMessageScreen
      icon={IconSystemUpdate}
      title="Uygulamayı güncelle"
      canSignOut={canSignOut}
      extra={
        <>
          <Button variant="contained" startIcon={<IconDownload />} onClick={openDownloadPage}>
            Güncelle
          </Button>
          {supportPhone && (
            <Button
              onClick={() =>
                openWhatsAppChat(
                  supportPhone,
                  `Merhaba, Ortafel "Güncelle" ekranında kaldım. Telefondaki sürüm: ${buildNumber}`,
                )
              }
            >
              Destek hattına yaz
            </Button>
          )}
        </>
      }
    >
      {message ||
        'Bu sürüm artık desteklenmiyor. Kayıtların güvende; uygulamayı güncelleyince kaldığın yerden devam edersin.'}
    </GateMessageScreen>
  );
}
