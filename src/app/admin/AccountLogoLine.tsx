import { accountName } from '#/account/admin/accountTexts';
import { updateUserDocument } from '#/account/admin/updateUserDocument';
import { ActionButton } from '#/kit/controls/ActionButton';
import { IconAction } from '#/kit/controls/IconAction';
import { nameInitials } from '#/kit/text/names';
import { LogoBadge } from '#/kit/views/LogoBadge';
import type { UserRecord } from '#/model/user';
import { pickLogo } from '#/settings/profile/companyLogo';
import IconClose from '~icons/ic/round-close';
import styles from './AccountLogoLine.module.css';

/** An administrator may put a business's logo in for it. */
export function AccountLogoLine({ account }: { account: UserRecord }) {
  const { id, logo } = account;
  const name = accountName(account);

  async function pickAccountLogo() {
    const picked = await pickLogo();
    if (!picked) return;
    const done = 'Logo eklendi; ustanın İşletmem sayfasında ve servis formunda görünür.';
    await updateUserDocument(id, { logo: picked }, done, 'Logo eklenemedi: ');
  }

  return (
    <div className={styles.line}>
      <LogoBadge name={name} logo={logo} size={52} />
      <span className={styles.text}>
        {logo ? 'Logo var' : `Logo yok; "${nameInitials(name)}" monogramı görünür.`}
      </span>
      <ActionButton onClick={pickAccountLogo}>{logo ? 'Değiştir' : 'Logo ekle'}</ActionButton>
      {logo && (
        <IconAction
          label="Logoyu kaldır"
          icon={IconClose}
          onClick={() => updateUserDocument(id, { logo: '' }, 'Logo kaldırıldı.', 'Olmadı: ')}
        />
      )}
    </div>
  );
}
