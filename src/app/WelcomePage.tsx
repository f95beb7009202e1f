import { useBusiness, useCurrentUser } from '#/account/appState';
import { BusinessMenuSectionCard } from '#/app/businessMenu/BusinessMenuSectionCard';
import { openBusinessMenuEntry } from '#/app/businessMenu/openBusinessMenuEntry';
import { officeNavigation } from '#/app/officeNavigation';
import { pageWidths } from '#/kit/frames/PageScaffold';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { greetingForTime } from '#/kit/text/dates';
import { useNow } from '#/kit/useNow';
import { HomeHeroHeader } from '#/kit/views/HomeHeroHeader';
import { currentActorName, departmentsText } from '#/model/rights';
import { isEmployeeUser } from '#/model/user';
import styles from './WelcomePage.module.css';

/** A home without news: who is signed in, and what he can open. */
export function WelcomePage() {
  const person = useCurrentUser();
  const business = useBusiness();
  const now = useNow();
  const isEmployee = isEmployeeUser(person);
  const firstName = isEmployee ? currentActorName(person, business).trim().split(/\s+/)[0] : '';
  const [, ...others] = officeNavigation(person, business);

  return (
    <>
      <HomeHeroHeader
        name={business.firmaAdi || business.kullaniciAdi}
        logo={business.logo}
        title={[greetingForTime(now), firstName].filter(Boolean).join(', ')}
        subtitle={isEmployee && business.isletme ? departmentsText(person.departmanlar) : 'Kolay gelsin.'}
        maxWidth={pageWidths.liste}
        now={now}
      />
      <div className={styles.body}>
        <PageWidthBox maxWidth={pageWidths.liste}>
          <BusinessMenuSectionCard
            entries={others.map(({ key, label, icon }) => ({ key, title: label, icon }))}
            onTap={openBusinessMenuEntry}
          />
        </PageWidthBox>
      </div>
    </>
  );
}
