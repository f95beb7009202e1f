import Button from '@mui/material/Button';
import { useBusiness, useCurrentUser } from '#/account/appState';
import { openPasswordChange } from '#/account/PasswordChangeDialog';
import { SupportCard } from '#/account/SupportCard';
import { confirmAndSignOut } from '#/account/signOut';
import { mySignaturePage } from '#/contracts/pages';
import { CompletedJobsCard } from '#/field/home/CompletedJobsCard';
import { useOwnJobs } from '#/field/home/useOwnJobs';
import { PageHeroHeader } from '#/kit/frames/PageHeroHeader';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { pushScreen } from '#/kit/pages/pageStack';
import { LogoBadge } from '#/kit/views/LogoBadge';
import { NavigationCard } from '#/kit/views/NavigationCard';
import { Note } from '#/kit/views/Note';
import { departmentsText } from '#/model/departments';
import { signatureUseText } from '#/model/ownSignatureTexts';
import { currentActorName } from '#/model/rights';
import { businessDisplayName } from '#/model/user';
import { NotificationSettingsCard } from '#/notify/NotificationSettingsCard';
import { companyDocumentsPage } from '#/settings/pages';
import IconDraw from '~icons/ic/outline-draw';
import IconLock from '~icons/ic/outline-lock';
import IconVerified from '~icons/ic/outline-verified';
import IconLogout from '~icons/ic/round-logout';
import styles from './TechnicianAccountPage.module.css';

/** "Hesabım": who is signed in, and what he has done. */
export function TechnicianAccountPage() {
  const person = useCurrentUser();
  const business = useBusiness();
  const { value: jobs } = useOwnJobs();
  const name = currentActorName(person, business);
  const firm = businessDisplayName(business);
  return (
    <>
      <PageHeroHeader eyebrow={firm} title="Hesabım" maxWidth={720} />
      <div className={styles.body}>
        <PageWidthBox>
          <div className={styles.cards}>
            <section className={styles.person}>
              <LogoBadge name={name} logo={null} size={48} />
              <div className={styles.texts}>
                <div className={styles.name}>{name}</div>
                <div>{firm}</div>
                <div className={styles.detail}>
                  {departmentsText(person.departmanlar)} · {person.kullaniciAdi}
                </div>
              </div>
            </section>
            <NotificationSettingsCard schedule='Açıkken haber verilir: yeni iş, saat değişikliği ve iptal, "Malzemen hazır", son kontrolde eksik.' />
            <div className={styles.links}>
              <NavigationCard
                icon={IconDraw}
                title="İmzam"
                subtitle={signatureUseText(person, business)}
                onTap={() => pushScreen(mySignaturePage)}
              />
              <NavigationCard
                icon={IconVerified}
                title="İşletme belgeleri"
                subtitle="Firmanın belgeleri; isteyene göster"
                onTap={() => pushScreen(companyDocumentsPage)}
              />
            </div>
            <CompletedJobsCard jobs={jobs} />
            <Note>
              Bu hesapta yalnız sana verilen işler ve kendi hak edişin görünür. Müşteri fiyatı ve kasa ofiste.
            </Note>
            <SupportCard />
            <Button variant="outlined" startIcon={<IconLock />} onClick={openPasswordChange}>
              Şifremi değiştir
            </Button>
            <Button
              variant="outlined"
              startIcon={<IconLogout />}
              onClick={() => confirmAndSignOut('Yeniden girmek için kullanıcı adın ve şifren gerekir.')}
            >
              Çıkış yap
            </Button>
          </div>
        </PageWidthBox>
      </div>
    </>
  );
}
