import { useBusiness } from '#/account/appState';
import { intakeFacts, intakeTitle } from '#/field/workshop/intakeTexts';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { SheetAction } from '#/kit/dialogs/SheetAction';
import type { WorkshopIntake } from '#/model/workshopIntake';
import IconReturn from '~icons/ic/outline-assignment-turned-in';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import IconReady from '~icons/ic/outline-notifications-active';
import IconPdf from '~icons/ic/outline-picture-as-pdf';
import styles from './IntakeDetailsSheet.module.css';

type IntakeAction = 'belge' | 'ara' | 'hazir' | 'mesaj' | 'iade';

interface IntakeDetailsSheetProps {
  intake: WorkshopIntake;
  close: (action?: IntakeAction) => void;
}

export function IntakeDetailsSheet({ intake, close }: IntakeDetailsSheetProps) {
  const { durum, musteriTel } = intake;
  return (
    <SheetFrame title={intakeTitle(intake)}>
      <p className={styles.facts}>{intakeFacts(intake, useBusiness()).join('\n')}</p>
      <SheetAction icon={IconPdf} label="Teslim belgesi" onTap={() => close('belge')} />
      {musteriTel && <SheetAction icon={IconCall} label="Müşteriyi ara" onTap={() => close('ara')} />}
      {durum === 'atolyede' && (
        <SheetAction
          icon={IconReady}
          label="Cihaz hazır"
          detail={'Onarım bitti; müşteriye "cihazınız hazır" mesajı gider'}
          onTap={() => close('hazir')}
        />
      )}
      {durum === 'hazir' && musteriTel && (
        <SheetAction icon={IconChat} label="Hazır mesajını yeniden gönder" onTap={() => close('mesaj')} />
      )}
      {durum !== 'iade' && (
        <SheetAction
          icon={IconReturn}
          label="Müşteriye geri ver"
          detail="Müşteri imzalar; imza teslim belgesine basılır"
          onTap={() => close('iade')}
        />
      )}
    </SheetFrame>
  );
}
