import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { saveBusinessSettings } from '#/account/saveBusinessSettings';
import { useTrades } from '#/account/useTrades';
import { IbanField } from '#/kit/controls/IbanField';
import { useEdits } from '#/kit/controls/useEdits';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { Card } from '#/kit/frames/Card';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { formatIbanGroups } from '#/kit/text/iban';
import { StatusNote } from '#/kit/views/StatusNote';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import { isSalesRepresentative } from '#/model/user';
import {
  companyProfile,
  companyProfileChanges,
  companyProfileProblem,
} from '#/settings/profile/companyProfile';
import { companyProfileGaps } from '#/settings/profile/companyProfileGaps';
import { LogoField } from '#/settings/profile/LogoField';
import styles from './CompanyProfileCard.module.css';

/** What stands at the head of every document and under every message. */
export function CompanyProfileCard() {
  const business = useBusiness();
  const stored = companyProfile(business);
  const { values, changed, isDirty, edit, discard } = useEdits(stored);
  const [phoneProblem, setPhoneProblem] = useState<string>();
  const examples = tradeExampleTexts(useTrades());
  const gaps = companyProfileGaps(business);
  const isRepresentative = isSalesRepresentative(business);
  const lacksAddress = !values.firmaAdres.trim();

  function saveCompanyProfile() {
    const { iban, phone } = companyProfileProblem(changed, stored);
    setPhoneProblem(phone);
    if (iban) showSnackMessage(iban);
    if (iban || phone) return;
    const changes = companyProfileChanges(changed);
    saveBusinessSettings(business, changes);
    edit(changes.iban === undefined ? changes : { ...changes, iban: formatIbanGroups(changes.iban) });
    showSnackMessage('Firma bilgileri kaydedildi.');
  }

  async function askSaveCompanyInfo() {
    const wantsToSave = await confirmAction({
      title: 'Firma bilgileri kaydedilmedi',
      text: 'Yaptığın değişiklikler kaydedilsin mi?',
      yes: 'Kaydet',
      destructive: false,
    });
    if (wantsToSave) return saveCompanyProfile();
    discard();
    setPhoneProblem(undefined);
  }
  useLeaveGuard({ holds: () => isDirty, refused: askSaveCompanyInfo });

  return (
    <Card title="Firma bilgisi ve logo">
      {gaps.length > 0 && (
        <div>
          <StatusNote tone="uyari">
            {isRepresentative ? 'Teklifte' : 'Servis formunda'} eksik: {gaps.join(', ')}
          </StatusNote>
        </div>
      )}
      <p className={styles.purpose}>
        {isRepresentative
          ? 'Mesajların altında ve teklifte görünür.'
          : 'Mesajların altında ve servis formunda görünür.'}
      </p>
      <form
        className={styles.fields}
        noValidate
        onSubmit={(event) => {
          event.preventDefault();
          saveCompanyProfile();
        }}
      >
        <LogoField />
        <TextField
          label="Firma adı"
          placeholder={`Örn. ${examples.businessName}`}
          value={values.firmaAdi}
          onChange={(event) => edit({ firmaAdi: event.target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'words', autoComplete: 'organization' } }}
        />
        <TextField
          label="Telefon"
          type="tel"
          value={values.firmaTel}
          onChange={(event) => {
            edit({ firmaTel: event.target.value });
            setPhoneProblem(undefined);
          }}
          error={phoneProblem !== undefined}
          helperText={phoneProblem}
          slotProps={{ htmlInput: { autoComplete: 'tel' } }}
        />
        <TextField
          className={lacksAddress ? styles.missing : undefined}
          label={lacksAddress ? 'Adres · eksik' : 'Adres'}
          placeholder="Mahalle, cadde, ilçe / il"
          multiline
          maxRows={3}
          value={values.firmaAdres}
          onChange={(event) => edit({ firmaAdres: event.target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        <IbanField
          label="IBAN (isteğe bağlı)"
          placeholder="TR00 0000 0000 0000 0000 0000 00"
          helperText="Müşteriye ödeme isterken mesaja yazılır."
          value={values.iban}
          onChange={(iban) => edit({ iban })}
        />
        <Button className={styles.save} type="submit" variant="contained" disabled={!isDirty}>
          Kaydet
        </Button>
      </form>
    </Card>
  );
}
