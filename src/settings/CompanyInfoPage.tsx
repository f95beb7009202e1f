import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import styles from '#/settings/CompanyInfoPage.module.css';
import { SettingsCards } from '#/settings/SettingsCards';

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
