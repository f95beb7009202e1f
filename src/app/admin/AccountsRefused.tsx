import Button from '@mui/material/Button';
import { useEffect, useState } from 'react';
import { signedInWithSecondFactor } from '#/account/signIn';
import { EmptyState } from '#/kit/views/EmptyState';
import { managementAddress } from '#/platform/deployment';
import IconLock from '~icons/ic/outline-lock';
import IconRefresh from '~icons/ic/round-refresh';

/** The rules let an administrator in only with a second factor, which is set up on the web site. */
export function AccountsRefused({ onRetry }: { onRetry: () => void }) {
  const [hasSecondFactor, setHasSecondFactor] = useState(true);
  useEffect(() => void signedInWithSecondFactor().then(setHasSecondFactor), []);
  return (
    <EmptyState
      icon={IconLock}
      message={
        hasSecondFactor
          ? 'Kullanıcılar okunamadı. Yönetici yetkisi gerekli.'
          : `Yönetim için iki adımlı doğrulama gerekli: ${managementAddress} adresinden kur, sonra yeniden gir.`
      }
      action={
        <Button startIcon={<IconRefresh />} onClick={onRetry}>
          Yeniden dene
        </Button>
      }
    />
  );
}
