import Button from '@mui/material/Button';
import { useState } from 'react';
import { watchCostsAreMoved } from '#/data/adminQueries';
import { callFunction } from '#/data/cloudFunctions';
import { describeServerError } from '#/data/errorTexts';
import { useWatch } from '#/data/useWatch';
import { useBusy } from '#/kit/controls/useBusy';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { Card } from '#/kit/frames/Card';
import { Note } from '#/kit/views/Note';
import { type CostMigration, costMigrationText, runCostMigration } from '#/settings/backups/costMigration';
import styles from './CostMigrationPanel.module.css';

/** Moves the costs out of older records, where a whole team reads them. Gone for good once that is done. */
export function CostMigrationPanel() {
  const { value: isMoved, error } = useWatch(watchCostsAreMoved, []);
  const [isDone, setDone] = useState(false);
  const [status, setStatus] = useState('');
  const [trial, setTrial] = useState<CostMigration>();
  const [busy, runOnce] = useBusy();
  if (isDone || isMoved || (isMoved === undefined && !error)) return null;

  async function run(isTrial: boolean) {
    setStatus(isTrial ? 'Sayılıyor…' : 'Taşınıyor…');
    try {
      const result = await runCostMigration((sonraki) =>
        callFunction('maliyetTasi', { kuru: isTrial, sonraki, adet: 20 }, { seconds: 540 }),
      );
      setStatus(costMigrationText(result, isTrial));
      if (isTrial) {
        setTrial(result);
      } else {
        setDone(true);
        showSnackMessage('Maliyet taşıması bitti.');
      }
    } catch (failure) {
      setStatus(`Durdu: ${describeServerError(failure)}`);
    }
  }

  async function confirmAndRunCostMigration({ accounts, total }: CostMigration) {
    const confirmed = await confirmAction({
      title: 'Maliyetler taşınsın mı?',
      text: `${accounts} hesapta ${total} kayıt taşınacak. Alış fiyatları yalnız patron ve muhasebenin okuduğu yere geçer; geri alınmaz.`,
      yes: 'Taşı',
      destructive: false,
    });
    if (confirmed) await runOnce(() => run(false));
  }

  return (
    <Card title="Maliyet taşıması (bir kez)">
      <Note>
        Eski kayıtlarda stok kartında ve hareketlerde kalan alış fiyatı ve maliyetler, yalnız patron ve
        muhasebenin okuduğu yere taşınır. Önce dene; sayıları gör, sonra taşı.
      </Note>
      {status && (
        <p className={styles.status} role="status">
          {status}
        </p>
      )}
      <div className={styles.buttons}>
        <Button disabled={busy} onClick={() => runOnce(() => run(true))}>
          Dene (yazmaz)
        </Button>
        <Button
          variant="contained"
          disabled={busy || !trial?.total}
          onClick={() => trial && void confirmAndRunCostMigration(trial)}
        >
          Taşı
        </Button>
      </div>
    </Card>
  );
}
