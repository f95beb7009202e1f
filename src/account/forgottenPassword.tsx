import Button from '@mui/material/Button';
import { callFunction } from '#/data/cloudFunctions';
import { describeServerError } from '#/data/errorTexts';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { openDialog } from '#/kit/pages/pageStack';
import type { Answered } from '#/model/calls';
import { normalizeUserName } from '#/model/userName';
import { buildNumber } from '#/platform/buildNumber';

/** The text that tells why the request didn't go out; undefined when it did, or nothing was sent. */
export async function requestForgottenPassword(typedName: string): Promise<string | undefined> {
  const userName = normalizeUserName(typedName);
  if (!userName) return requestForgottenUserName();
  return ask(typedName.trim(), async ({ tur, tel = '' }) => {
    const write = await explainNextStep(tur);
    if (write) await writeToSupport(tel, `Merhaba, Ortafel şifremi unuttum. Kullanıcı adım: ${userName}`);
  });
}

async function explainNextStep(kind: string | undefined): Promise<boolean | undefined> {
  if (kind === 'gonderildi') return openDialog(RequestTakenDialog, {});
  if (kind === 'isletme') {
    await openDialog(ManagerToldDialog, {});
    return false;
  }
  return confirmAction({
    title: 'Şifreni Ortafel yeniler',
    text: "Ortafel destek hattına WhatsApp'tan yaz; kullanıcı adın mesajda hazır olacak. Yeni şifren WhatsApp'la gelir.",
    yes: "WhatsApp'tan yaz",
    destructive: false,
  });
}

async function requestForgottenUserName(): Promise<string | undefined> {
  if (!(await openDialog(ForgottenNameDialog, {}))) return undefined;
  return ask('', ({ tel = '' }) =>
    writeToSupport(tel, 'Merhaba, Ortafel kullanıcı adımı unuttum.\nAdım soyadım: \nFirma: '),
  );
}

const writeToSupport = (phone: string, text: string) =>
  openWhatsAppChat(phone, text, { evenWithoutNumber: true });

async function ask(
  userName: string,
  then: (answer: Answered<'sifreUnuttum'>) => Promise<unknown>,
): Promise<string | undefined> {
  try {
    await then(await callFunction('sifreUnuttum', { kullaniciAdi: userName, build: buildNumber }));
    return undefined;
  } catch (error) {
    return describeServerError(error);
  }
}

interface Closable {
  close: (write?: boolean) => void;
}

function RequestTakenDialog({ close }: Closable) {
  return (
    <DialogFrame
      title="Şifre talebin alındı"
      actions={
        <>
          <Button onClick={() => close()}>Tamam</Button>
          <Button variant="contained" onClick={() => close(true)}>
            WhatsApp'tan yaz
          </Button>
        </>
      }
    >
      <p>Şirkette çalışıyorsan yöneticine bildirim gitti; yeni şifren ondan gelecek (WhatsApp ile).</p>
      <p>
        Kendi hesabınsa (tek usta, şirket sahibi) şifreni Ortafel yeniler: destek hattına WhatsApp'tan yaz,
        kullanıcı adın mesajda hazır olacak.
      </p>
    </DialogFrame>
  );
}

function ManagerToldDialog({ close }: Closable) {
  return (
    <DialogFrame
      title="Yöneticine haber verildi"
      actions={
        <Button variant="contained" onClick={() => close()}>
          Tamam
        </Button>
      }
    >
      Şirketinin yöneticisine bildirim gitti. Yeni şifren ondan gelecek (WhatsApp ile). Girince hesabından
      şifreni değiştirebilirsin.
    </DialogFrame>
  );
}

function ForgottenNameDialog({ close }: Closable) {
  return (
    <DialogFrame
      title="Kullanıcı adını mı unuttun?"
      actions={
        <>
          <Button onClick={() => close()}>Kapat</Button>
          <Button variant="contained" onClick={() => close(true)}>
            Destek hattına yaz
          </Button>
        </>
      }
    >
      <p>Kullanıcı adını biliyorsan önce onu yaz, sonra "Şifremi unuttum"a bas.</p>
      <p>
        Şirkette çalışıyorsan kullanıcı adını patronun Ekip ekranında görür; ona sor. Kendi hesabınsa Ortafel
        destek hattına yaz.
      </p>
    </DialogFrame>
  );
}
