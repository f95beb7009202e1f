import { staffPayroll } from '#/account/team/staffPayroll';
import { staffName } from '#/account/team/teamMembers';
import { OptionRow } from '#/kit/controls/OptionRow';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { SheetAction } from '#/kit/dialogs/SheetAction';
import { openDialog } from '#/kit/pages/pageStack';
import { departmentsText } from '#/model/departments';
import { mayGetAppointmentRight, memberGivesAppointments } from '#/model/rights';
import type { UserRecord } from '#/model/user';
import IconWallet from '~icons/ic/outline-account-balance-wallet';
import IconBadge from '~icons/ic/outline-badge';
import IconEventAvailable from '~icons/ic/outline-event-available';
import IconKey from '~icons/ic/outline-key';
import IconLock from '~icons/ic/outline-lock';
import IconLockOpen from '~icons/ic/outline-lock-open';
import IconPayments from '~icons/ic/outline-payments';
import styles from './StaffActionsSheet.module.css';

type StaffAction = 'dep' | 'ucret' | 'cari' | 'randevuAc' | 'randevuKapat' | 'sifre' | 'durum';

interface StaffActionsQuestion {
  member: UserRecord;
  /** Undefined on the card, which offers only what concerns the sign-in. */
  business: UserRecord | undefined;
}

export const askStaffAction = (question: StaffActionsQuestion): Promise<StaffAction | undefined> =>
  openDialog(StaffActionsSheet, question);

interface StaffActionsSheetProps extends StaffActionsQuestion {
  close: (action?: StaffAction) => void;
}

function StaffActionsSheet({ member, business, close }: StaffActionsSheetProps) {
  const { durdu: isClosed } = member;
  return (
    <SheetFrame title={staffName(member)}>
      <p className={styles.subtitle}>
        {business ? departmentsText(member.departmanlar) : member.kullaniciAdi}
      </p>
      {business && <TeamActions member={member} business={business} close={close} />}
      {(business || !isClosed) && (
        <SheetAction
          icon={IconKey}
          label="Şifre sıfırla"
          detail={business ? undefined : 'Yeni şifre üretilir; açık oturumu kapanır.'}
          onTap={() => close('sifre')}
        />
      )}
      {isClosed ? (
        <SheetAction icon={IconLockOpen} label="Girişi yeniden aç" onTap={() => close('durum')} />
      ) : (
        <SheetAction
          icon={IconLock}
          label="Girişi kapat"
          detail={`${business ? 'İşten çıktıysa' : 'Ayrıldıysa'}: hemen giremez, işleri kalır.`}
          onTap={() => close('durum')}
        />
      )}
    </SheetFrame>
  );
}

function TeamActions({ member, business, close }: StaffActionsSheetProps & { business: UserRecord }) {
  return (
    <>
      <SheetAction icon={IconBadge} label="Departmanı değiştir" onTap={() => close('dep')} />
      {staffPayroll.get() && (
        <>
          <SheetAction
            icon={IconPayments}
            label="Ücret şekli"
            detail="Maaşlı, iş başı, maaş + prim"
            onTap={() => close('ucret')}
          />
          <SheetAction
            icon={IconWallet}
            label="Cari hesabı"
            detail="Maaş, prim, ödeme ve avansları"
            onTap={() => close('cari')}
          />
        </>
      )}
      {mayGetAppointmentRight(member, business) && (
        <OptionRow
          kind="switch"
          icon={IconEventAvailable}
          label="Randevu verebilir"
          detail="İş planını görür; müşterinin onayladığı tekliften randevu verir."
          on={memberGivesAppointments(member, business)}
          onChanged={(on) => close(on ? 'randevuAc' : 'randevuKapat')}
        />
      )}
    </>
  );
}
