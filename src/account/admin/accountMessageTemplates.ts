import type { UserRecord } from '#/model/user';
import { browserAddress, downloadPage } from '#/platform/deployment';

interface AccountMessageTemplate {
  title: string;
  text: string;
}

/** What an administrator often writes to whoever holds an account. */
export function accountMessageTemplates({ firmaAdi, kullaniciAdi }: UserRecord): AccountMessageTemplate[] {
  const greeting = firmaAdi.trim() ? `Merhaba ${firmaAdi.trim()},` : 'Merhaba,';
  return [
    {
      title: 'Hoş geldiniz',
      text: [
        `${greeting} Ortafel hesabınız açıldı.`,
        `Kullanıcı adınız: ${kullaniciAdi}`,
        ...(downloadPage() ? [`Telefona kur: ${downloadPage()}`] : []),
        ...(browserAddress() ? [`Bilgisayardan giriş: ${browserAddress()}`] : []),
        'Uygulamayla ilgili her sorunuzu bana buradan yazabilirsiniz.',
      ].join('\n'),
    },
    {
      title: 'Nasıl gidiyor?',
      text: `${greeting} Ortafel'i kullanırken bir sorun yaşadınız mı ya da eklenmesini istediğiniz bir şey var mı? Görüşlerinizi duymak isterim.`,
    },
  ];
}
