import FormControlLabel from '@mui/material/FormControlLabel';
import Switch from '@mui/material/Switch';
import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { saveBusinessSettings } from '#/settings/saveBusinessSettings';
import { LimitDialogFrame } from '#/settings/thresholds/LimitDialogFrame';
import { PercentField } from '#/settings/thresholds/LimitFields';
import { enteredPercent } from '#/settings/thresholds/thresholdRows';
import styles from './MarginDialog.module.css';

/** What the manager may know of purchase prices, and from which profit on an approval comes with a warning. */
export const openMarginDialog = () => openDialog(MarginDialog, {});

function MarginDialog({ close }: { close: () => void }) {
  const business = useBusiness();
  const [mudurAlisGorur, setSeesCosts] = useState(business.mudurAlisGorur);
  const [typed, setTyped] = useState(String(business.marjUyari));
  const [problem, setProblem] = useState<string>();

  function save() {
    const marjUyari = enteredPercent(typed, 90);
    if (marjUyari === undefined) return setProblem('Oranı 0 ile 90 arasında yaz.');
    saveBusinessSettings(business, { mudurAlisGorur, marjUyari });
    close();
    showSnackMessage('Kaydedildi.');
  }

  return (
    <LimitDialogFrame
      title="Müdür ve kâr marjı"
      help="Teklifin kârı satış fiyatının bu oranının altına inince onaylayan uyarılır. 0 yazarsan yalnız zarar uyarısı çıkar."
      onSave={save}
      onCancel={close}
    >
      <FormControlLabel
        className={styles.choice}
        labelPlacement="start"
        control={<Switch checked={mudurAlisGorur} onChange={(event) => setSeesCosts(event.target.checked)} />}
        label={
          <>
            Müdür alış fiyatını görsün
            <small className={styles.detail}>
              Kapalıyken müdür alış fiyatını ve kârı görmez, yalnız uyarı alır.
            </small>
          </>
        }
      />
      <PercentField
        label="Kâr marjı uyarısı"
        placeholder="ör. 15"
        value={typed}
        onChange={(text) => {
          setTyped(text);
          setProblem(undefined);
        }}
        problem={problem}
      />
    </LimitDialogFrame>
  );
}
