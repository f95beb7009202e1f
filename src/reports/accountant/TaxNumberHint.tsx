/*
 * Says which details of the business stand on the workbook's first sheet, worded by whether
 * `vergiNo` is filled in.
 */
import Button from '@mui/material/Button';
import { useBusiness, useCurrentUser } from '#/account/appState';
import { pushScreen } from '#/kit/pages/pageStack';
import { isEmployeeUser } from '#/model/user';
import { documentSettingsPage } from '#/settings/pages';
import styles from './TaxNumberHint.module.css';

/** What the file says of the business, and where its tax number can still be entered. */
export function TaxNumberHint() {
  const { vergiNo } = useBusiness();
  const person = useCurrentUser();
  if (vergiNo) {
    return <p className={styles.hint}>Dosyanın ilk sayfasında firma adı, vergi no ve dönem yazar.</p>;
  }
  // An employee reads the same sentence without the button; for others it opens the document
  // settings, where the number can be entered.
  return (
    <p className={styles.hint}>
      Dosyanın ilk sayfasında firma adı ve dönem yazar; vergi no girilmedi.
      {!isEmployeeUser(person) && (
        <Button size="small" onClick={() => pushScreen(documentSettingsPage)}>
          Vergi no ekle
        </Button>
      )}
    </p>
  );
}
