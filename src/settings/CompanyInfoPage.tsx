import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { SettingsCards } from '#/settings/SettingsCards';
import styles from './CompanyInfoPage.module.css';

/** The settings, for whoever was sent here to complete what the business says of itself. */
export function CompanyInfoPage() {
  return (
    <>
      <TopBar title="Firma bilgileri" />
      <PageWidthBox maxWidth={880}>
        <div className={styles.body}>
          <SettingsCards />
        </div>
      </PageWidthBox>
    </>
  );
}
