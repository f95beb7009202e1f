import Button from '@mui/material/Button';
import { requestAccountClosure } from '#/account/accountClosure';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { openPasswordChange } from '#/account/PasswordChangeDialog';
import { confirmAndSignOut } from '#/account/signOut';
import { useBusy } from '#/kit/controls/useBusy';
import { Card } from '#/kit/frames/Card';
import { isEmployeeUser } from '#/model/user';
import { changeCompanyEmail } from '#/settings/account/changeCompanyEmail';
import IconDownload from '~icons/ic/round-download';
import styles from './AccountCard.module.css';

export function AccountCard() {
  const person = useCurrentUser();
  return (
    <Card title="Hesap">
      <div className={styles.name}>Kullanıcı adı: {person.kullaniciAdi}</div>
      {!isEmployeeUser(person) && <CompanyEmail />}
      <div className={styles.actions}>
        <Button variant="outlined" onClick={openPasswordChange}>
          Şifremi değiştir
        </Button>
        {!isEmployeeUser(person) && <OwnRecordsButton />}
        <Button
          variant="outlined"
          color="error"
          onClick={() => confirmAndSignOut('Kayıtların silinmez; tekrar girince geri gelir.')}
        >
          Çıkış yap
        </Button>
        <Button className={styles.close} color="error" onClick={() => requestAccountClosure(person)}>
          Hesabımı kapat
        </Button>
      </div>
    </Card>
  );
}

function CompanyEmail() {
  const { firmaEposta } = useBusiness();
  return (
    <div className={styles.email}>
      <span className={firmaEposta ? styles.address : styles.noAddress}>
        E-posta: {firmaEposta || 'yazılmadı'}
      </span>
      <Button onClick={() => changeCompanyEmail(firmaEposta)}>{firmaEposta ? 'Değiştir' : 'Ekle'}</Button>
    </div>
  );
}

function OwnRecordsButton() {
  const business = useBusiness();
  const { professions } = useAppState();
  const [isExporting, runOnce] = useBusy();

  async function download() {
    // The workbook's code is only fetched by who wants one.
    const { downloadOwnRecords } = await import('#/settings/account/downloadOwnRecords');
    await downloadOwnRecords(business, professions.value);
  }

  return (
    <Button
      variant="outlined"
      startIcon={<IconDownload />}
      loading={isExporting}
      loadingPosition="start"
      onClick={() => runOnce(download)}
    >
      {isExporting ? 'Kayıtlar hazırlanıyor…' : "Kayıtlarımı Excel'e indir"}
    </Button>
  );
}
