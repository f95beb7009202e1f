import type { GateView } from '#/account/SessionGate';
import type { SessionState } from '#/account/SessionState';
import type { SessionPhase } from '#/account/sessionPhase';
import { retryGate } from '#/app/gate/followSignIn';
import { GateMessageScreen } from '#/app/gate/GateMessageScreen';
import { ActionButton } from '#/kit/controls/ActionButton';
import { LabelledAction } from '#/kit/controls/LabelledAction';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import type { UserRecord } from '#/model/user';
import { managementAddress } from '#/platform/deployment';
import IconDomainDisabled from '~icons/ic/outline-domain-disabled';
import IconGroup from '~icons/ic/outline-group';
import IconLockClock from '~icons/ic/outline-lock-clock';
import IconPersonOff from '~icons/ic/outline-person-off';
import IconStorefront from '~icons/ic/outline-storefront';
import IconWifiOff from '~icons/ic/outline-wifi-off';
import IconRefresh from '~icons/ic/round-refresh';

interface ClosedScreenProps {
  phase: Exclude<SessionPhase, 'yukleniyor' | 'giris' | 'usta' | 'yonetici'>;
  view: GateView<SessionState>;
}

/** Everybody who is turned away reads why, and has somebody to write to. */
export function ClosedScreen({ phase, view }: ClosedScreenProps) {
  const { own, owner, isletmeTel } = view;
  const support = <SupportWhatsAppButton person={own} />;
  const ownerWhatsAppButton = (text: string) => {
    const phone = owner?.firmaTel.trim() || isletmeTel.trim();
    return (
      normalizePhoneForWhatsApp(phone) && (
        <LabelledAction label="Patronuna yaz" onPressed={() => openWhatsAppChat(phone, text)} />
      )
    );
  };

  switch (phase) {
    case 'hesapYok':
      return (
        <GateMessageScreen icon={IconLockClock} title="Hesap bulunamadı" extra={support}>
          Bu kullanıcı için kayıt yok. Destek hattına yaz.
        </GateMessageScreen>
      );
    case 'baglantiYok':
      return (
        <GateMessageScreen icon={IconWifiOff} title="İnternete bağlanılamadı" extra={<RetryButton />}>
          Hesabın açılamadı. Kayıtların güvende; internet gelince yeniden dene.
        </GateMessageScreen>
      );
    case 'satisBirimi':
      return (
        <GateMessageScreen icon={IconStorefront} title="Bu hesap yönetim sitesi için">
          Satış birimi hesabı uygulamada açılmaz. Müşteri ve satış işlerin için{' '}
          {new URL(managementAddress).host} adresinden gir.
        </GateMessageScreen>
      );
    case 'kapali':
      return (
        <GateMessageScreen icon={IconLockClock} title="Hesabın durduruldu" extra={support}>
          Hesabın şu an kapalı. Kayıtların silinmedi; hesap yeniden açılınca kaldığın yerden devam edersin.
        </GateMessageScreen>
      );
    case 'calisanKapali':
      return (
        <GateMessageScreen
          icon={IconPersonOff}
          title="Girişin kapatıldı"
          extra={ownerWhatsAppButton(
            `Merhaba, Ortafel girişim kapatılmış görünüyor.${own?.calisanAdi ? ` Ben ${own.calisanAdi}.` : ''}`,
          )}
        >
          Girişin işletmen tarafından kapatıldı; patronunla görüş.
        </GateMessageScreen>
      );
    case 'isletmeDurdu':
      return (
        <GateMessageScreen
          icon={IconDomainDisabled}
          title="Şirketin hesabı kapalı"
          extra={ownerWhatsAppButton(
            'Merhaba, Ortafel şirket hesabımız kapalı görünüyor; uygulamaya giremiyorum.',
          )}
        >
          Şirketinin Ortafel hesabı şu an kapalı; patronuna haber ver. Kayıtlar silinmedi; hesap açılınca
          kaldığın yerden devam edersin.
        </GateMessageScreen>
      );
    case 'ekipKapali':
      return (
        <GateMessageScreen
          icon={IconGroup}
          title="Ekip hesabın kapalı"
          extra={
            <>
              <RetryButton />
              {support}
            </>
          }
        >
          Bu hesap şirketin ekibinde görünmüyor. Kayıtlar silinmedi; patronunla görüş, düzelince "Yeniden
          dene"ye bas.
        </GateMessageScreen>
      );
  }
}

const RetryButton = () => (
  <ActionButton variant="contained" startIcon={<IconRefresh />} onClick={retryGate}>
    Yeniden dene
  </ActionButton>
);

/** The support code needs the database, which may not be there yet. */
function SupportWhatsAppButton({ person }: { person: UserRecord | null }) {
  async function openSupportChat() {
    const { contactSupportOnWhatsApp } = await import('#/account/support');
    await contactSupportOnWhatsApp(person, null);
  }
  return <LabelledAction label="WhatsApp destek" onPressed={openSupportChat} />;
}
