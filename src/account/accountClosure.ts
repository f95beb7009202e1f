import { callFunction } from '#/data/cloudFunctions';
import { callableErrorText } from '#/data/errorTexts';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { businessDisplayName, isEmployeeUser, type UserRecord } from '#/model/user';
import { supportPhone } from '#/platform/deployment';

const accountClosureMessage = (person: UserRecord) =>
  [
    'Merhaba, Ortafel hesabımı kapatmak istiyorum.',
    `Firma: ${businessDisplayName(person)}`,
    `Kullanıcı adı: ${person.kullaniciAdi}`,
  ].join('\n');

/** An employee's request goes to the owner, everybody else's to the support line. */
export async function requestAccountClosure(person: UserRecord): Promise<void> {
  const isEmployee = isEmployeeUser(person);
  const sure = await confirmAction({
    title: 'Hesabın kapatılsın mı?',
    text: isEmployee
      ? 'Girişini patronun kapatır; isteğin ona bildirilir. Yaptığın işler şirketin kayıtlarında kalır.'
      : "İsteğin Ortafel'e gider. Destek hattı seninle görüşüp hesabını kapatır, kayıtların silinir. Önce kayıtlarını Excel'e indirebilirsin.",
    yes: 'İsteği gönder',
  });
  if (!sure) return;
  try {
    const { tel = '' } = await callFunction('hesapKapatmaIstegi', {});
    if (isEmployee) return showSnackMessage('İsteğin patronuna iletildi.');
    showSnackMessage('İsteğin alındı; destek hattı seninle görüşecek.');
    const phone = normalizePhoneForWhatsApp(tel) ? tel : supportPhone;
    await openWhatsAppChat(phone, accountClosureMessage(person), { evenWithoutNumber: true });
  } catch (error) {
    showSnackMessage(callableErrorText(error));
  }
}
