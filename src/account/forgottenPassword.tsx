import { callFunction } from '#/data/cloudFunctions';
import { describeServerError } from '#/data/errorTexts';
import { ask } from '#/kit/dialogs/ask';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showNoticeDialog } from '#/kit/dialogs/showNoticeDialog';
import { openWhatsAppChat } from '#/kit/outside/outside';
import type { Answered } from '#/model/calls';
import { normalizeUserName } from '#/model/userName';
import { buildNumber } from '#/platform/buildNumber';
import { isHosted } from '#/platform/deployment';

/** The text that tells why the request didn't go out; undefined when it did, or nothing was sent. */
export async function requestForgottenPassword(typedName: string): Promise<string | undefined> {
  const userName = normalizeUserName(typedName);
  if (!userName) return requestForgottenUserName();
  return request(typedName.trim(), async ({ tur, tel = '' }) => {
    const write = await explainNextStep(tur);
    if (write) await writeToSupport(tel, `Merhaba, Ortafel şifremi unuttum. Kullanıcı adım: ${userName}`);
  });
}

async function explainNextStep(kind: string | undefined): Promise<boolean | undefined> {
  if (kind === 'gonderildi') {
    return ask({
      title: 'Şifre talebin alındı',
      // No message leaves one's own server: his manager has to hear it from him.
      text: isHosted ? (
        <>
          <p>Şirkette çalışıyorsan yöneticine bildirim gitti; yeni şifren ondan gelecek (WhatsApp ile).</p>
          <p>
            Kendi hesabınsa (tek usta, şirket sahibi) şifreni Ortafel yeniler: destek hattına WhatsApp'tan
            yaz, kullanıcı adın mesajda hazır olacak.
          </p>
        </>
      ) : (
        <>
          <p>Şirkette çalışıyorsan yöneticini ara: yeni şifreni "Ekip" sayfasından verir.</p>
          <p>
            Kendi hesabınsa (tek usta, şirket sahibi) şifreni hesabını açan kişi yeniler: WhatsApp'tan yaz,
            kullanıcı adın mesajda hazır olacak.
          </p>
        </>
      ),
      answers: { Tamam: false, "WhatsApp'tan yaz": true },
    });
  }
  if (kind === 'isletme') {
    await showNoticeDialog({
      title: 'Yöneticine haber verildi',
      text: 'Şirketinin yöneticisine bildirim gitti. Yeni şifren ondan gelecek (WhatsApp ile). Girince hesabından şifreni değiştirebilirsin.',
    });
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
  const write = await ask({
    title: 'Kullanıcı adını mı unuttun?',
    text: (
      <>
        <p>Kullanıcı adını biliyorsan önce onu yaz, sonra "Şifremi unuttum"a bas.</p>
        <p>
          Şirkette çalışıyorsan kullanıcı adını patronun Ekip ekranında görür; ona sor. Kendi hesabınsa
          Ortafel destek hattına yaz.
        </p>
      </>
    ),
    answers: { Kapat: false, 'Destek hattına yaz': true },
  });
  if (!write) return undefined;
  return request('', ({ tel = '' }) =>
    writeToSupport(tel, 'Merhaba, Ortafel kullanıcı adımı unuttum.\nAdım soyadım: \nFirma: '),
  );
}

const writeToSupport = (phone: string, text: string) =>
  openWhatsAppChat(phone, text, { evenWithoutNumber: true });

async function request(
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
