import { useBusiness, useCurrentUser } from '#/account/appState';
import { SupportCard } from '#/account/SupportCard';
import { TeamCard } from '#/account/team/TeamCard';
import { contractTextPage, mySignaturePage } from '#/contracts/pages';
import { CallTrackingSettingsCard } from '#/customers/calls/CallTrackingSettingsCard';
import { pushScreen } from '#/kit/pages/pageStack';
import { NavigationCard } from '#/kit/views/NavigationCard';
import { signatureUseText, signsDocuments } from '#/model/ownSignatureTexts';
import { isEmployeeUser, isSalesRepresentative } from '#/model/user';
import { NotificationSettingsCard } from '#/notify/NotificationSettingsCard';
import { ownAccountPage } from '#/payroll/pages';
import { AccountCard } from '#/settings/account/AccountCard';
import { MembershipCard } from '#/settings/MembershipCard';
import { notificationScheduleText } from '#/settings/notificationSchedule';
import { companyDocumentsPage, documentSettingsPage } from '#/settings/pages';
import { ProfessionsCard } from '#/settings/professions/ProfessionsCard';
import { CompanyProfileCard } from '#/settings/profile/CompanyProfileCard';
import { companyProfileGaps } from '#/settings/profile/companyProfileGaps';
import IconWallet from '~icons/ic/outline-account-balance-wallet';
import IconDescription from '~icons/ic/outline-description';
import IconDraw from '~icons/ic/outline-draw';
import IconContract from '~icons/ic/outline-handshake';
import IconVerified from '~icons/ic/outline-verified';
import styles from './SettingsCards.module.css';

export function SettingsCards() {
  const business = useBusiness();
  const person = useCurrentUser();
  const isEmployee = isEmployeeUser(person);
  return (
    <div className={styles.cards}>
      {isEmployee ? <MembershipCard /> : <BusinessCards />}
      {!isEmployee && (
        <NavigationCard
          icon={IconDescription}
          title="Belge ayarları"
          subtitle={
            isSalesRepresentative(business)
              ? 'KDV, vergi no ve e-posta'
              : 'KDV, vergi no, e-posta ve servis formu'
          }
          onTap={() => pushScreen(documentSettingsPage)}
        />
      )}
      <NavigationCard
        icon={IconVerified}
        title="İşletme belgeleri"
        subtitle={
          isEmployee ? 'Firmanın belgeleri; isteyene göster' : 'TSE, MYK, yetki belgesi; bitmeden hatırlatır'
        }
        onTap={() => pushScreen(companyDocumentsPage)}
      />
      {!isEmployee && business.isletme && (
        <NavigationCard
          icon={IconContract}
          title="Satış sözleşmesi"
          subtitle={
            business.sozlesmeMetni.trim()
              ? 'Kabul edilen teklifte müşteri ve satışçı imzalar'
              : 'Girilmedi · girersen kabul edilen teklif imzalatılır'
          }
          onTap={() => pushScreen(contractTextPage)}
        />
      )}
      {signsDocuments(person, business) && (
        <NavigationCard
          icon={IconDraw}
          title="İmzam"
          subtitle={signatureUseText(person, business)}
          onTap={() => pushScreen(mySignaturePage)}
        />
      )}
      {isEmployee && business.isletme && (
        <NavigationCard
          icon={IconWallet}
          title="Cari hesabım"
          subtitle="Maaş, prim, avans ve ödemelerin; istediğin ayın PDF dökümü"
          onTap={() => pushScreen(ownAccountPage)}
        />
      )}
      <CallTrackingSettingsCard />
      <NotificationSettingsCard schedule={notificationScheduleText(person, business)} />
      <SupportCard />
      <AccountCard />
    </div>
  );
}

function BusinessCards() {
  const business = useBusiness();
  // The keys keep what is typed while the card moves.
  const profile = <CompanyProfileCard key="profile" />;
  const team = <TeamCard key="team" />;
  const isIncomplete = companyProfileGaps(business).length > 0;
  return (
    <>
      {isIncomplete ? [profile, team] : [team, profile]}
      {!isSalesRepresentative(business) && <ProfessionsCard />}
    </>
  );
}
