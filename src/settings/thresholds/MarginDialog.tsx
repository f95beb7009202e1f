import { useState } from 'react';
import { useBusiness } from '#/account/appState';
import { saveBusinessSettings } from '#/account/saveBusinessSettings';
import { OptionRow } from '#/kit/controls/OptionRow';
import { useEdits } from '#/kit/controls/useEdits';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { LimitDialogFrame } from '#/settings/thresholds/LimitDialogFrame';
import { PercentField } from '#/settings/thresholds/PercentField';
import { enteredPercent } from '#/settings/thresholds/thresholdRows';

/** What the manager may know of purchase prices, and from which profit on an approval comes with a warning. */
export const openMarginDialog = () => openDialog(MarginDialog, {});

function MarginDialog({ close }: { close: () => void }) {
  const business = useBusiness();
  const { mudurAlisGorur, marjUyari } = business;
  const { values, changed, edit } = useEdits({ mudurAlisGorur, marjUyari: String(marjUyari) });
  const [problem, setProblem] = useState<string>();

  function save() {
    const percent = enteredPercent(values.marjUyari, 90);
    if (percent === undefined) return setProblem('Oranı 0 ile 90 arasında yaz.');
    saveBusinessSettings(
      business,
      changed.marjUyari === undefined ? changed : { ...changed, marjUyari: percent },
    );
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
      <OptionRow
        kind="switch"
        label="Müdür alış fiyatını görsün"
        detail="Kapalıyken müdür alış fiyatını ve kârı görmez, yalnız uyarı alır."
        on={values.mudurAlisGorur}
        onChanged={(mudurAlisGorur) => edit({ mudurAlisGorur })}
      />
      <PercentField
        label="Kâr marjı uyarısı"
        placeholder="ör. 15"
        value={values.marjUyari}
        onChange={(typed) => {
          edit({ marjUyari: typed });
          setProblem(undefined);
        }}
        problem={problem}
      />
    </LimitDialogFrame>
  );
}
