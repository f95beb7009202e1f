/*
 * Lets a business edit what its documents print, and saves it along two paths. The fields are
 * copied from the business record into an editable set that both sections read and change through
 * the same "edit". On saving, the tax and contact fields are checked and their changes sent to a
 * server function first; the service form texts follow through the ordinary settings once that has
 * succeeded. The page then closes, while a failed call keeps it open with the reason in the bottom
 * bar.
 */
import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { saveBusinessSettings } from '#/account/saveBusinessSettings';
import { callFunction } from '#/data/cloudFunctions';
import { describeServerError } from '#/data/errorTexts';
import { useEdits } from '#/kit/controls/useEdits';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { isSalesRepresentative } from '#/model/user';
import {
  documentFieldChanges,
  documentSettings,
  serviceFormChanges,
  validateDocumentEmail,
  validateTaxNumber,
} from '#/settings/documentTexts/documentSettings';
import { PricesAndTaxSection } from '#/settings/documentTexts/PricesAndTaxSection';
import { ServiceFormSection } from '#/settings/documentTexts/ServiceFormSection';
import styles from './DocumentSettingsPage.module.css';

/** What the business prints on every document. */
export function DocumentSettingsPage() {
  const business = useBusiness();
  const { close, isOpen } = usePage();
  const { values, isDirty, edit } = useEdits(documentSettings(business));
  // Worked out anew from the typed values at each render, so a message goes away while the field
  // is being corrected, without another tap on "Kaydet".
  const problems = {
    taxNumber: validateTaxNumber(values.vergiNo),
    email: validateDocumentEmail(values.firmaEposta),
  };
  // Shown from the first "Kaydet" on; what has been put right is no problem any more.
  const [isChecked, setChecked] = useState(false);
  // What the server call failed with; cleared at the start of each attempt, so an old reason
  // doesn't stand beside a new one.
  const [failure, setFailure] = useState<string>();

  async function saveDocumentSettings() {
    setChecked(true);
    setFailure(undefined);
    // The messages are already visible by now, since isChecked was set above; nothing has been
    // sent yet.
    if (problems.taxNumber || problems.email) return;

    const changes = documentFieldChanges(business, values);
    // With no changed field there is no need for the server, and the form texts can be saved
    // without the call.
    if (Object.keys(changes).length > 0) {
      try {
        await callFunction('belgeAyarlariKaydet', changes, { seconds: 20 });
      } catch (error) {
        // Leaves before the form texts are stored: what was typed stays on screen for another try.
        return setFailure(`Kaydedilemedi: ${describeServerError(error)}`);
      }
      // The page may have been left during the wait; the message and close() below are meant for a
      // page that is still there.
      if (!isOpen()) return;
    }
    // Reached when the server has accepted the document fields or had none to check. These texts
    // go in whole, not just the changed ones.
    saveBusinessSettings(business, serviceFormChanges(values));
    showSnackMessage('Belge ayarları kaydedildi.');
    close();
  }

  return (
    <UnsavedChangesGuard isDirty={() => isDirty}>
      <TopBar title="Belge ayarları" />
      <PageWidthBox maxWidth={880}>
        <div className={styles.body}>
          <p className={styles.introduction}>Değişiklikler bundan sonra hazırlanan belgelere uygulanır.</p>
          <SectionHeading title="Bütün belgeler" />
          <PricesAndTaxSection values={values} edit={edit} problems={isChecked ? problems : {}} />
          {!isSalesRepresentative(business) && <ServiceFormSection values={values} edit={edit} />}
        </div>
      </PageWidthBox>
      <BottomActionBar
        primaryLabel="Kaydet"
        onPrimary={saveDocumentSettings}
        statusText={failure}
        maxWidth={848}
      />
    </UnsavedChangesGuard>
  );
}
