import { useState } from 'react';
import { saveBusinessSettings, saveBusinessSettingsChange } from '#/account/saveBusinessSettings';
import { AmountField } from '#/kit/controls/AmountField';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { enteredAmount, formatLira } from '#/kit/text/money';
import { formatNumberTr } from '#/kit/text/numbers';
import type { UserRecord } from '#/model/user';
import { LimitDialogFrame } from '#/settings/thresholds/LimitDialogFrame';
import { countThresholdTitle } from '#/settings/thresholds/thresholdRows';

interface AmountLimit {
  title: string;
  label: string;
  placeholder?: string;
  help: string;
  /** Undefined begins with an empty field. */
  current: number | undefined;
  /** 0 switches some limits off; others need an amount. */
  mayBeOff?: boolean;
}

export async function editPaymentLimit(business: UserRecord): Promise<void> {
  const cikisEsigi = await openDialog(AmountLimitDialog, {
    title: 'Büyük ödeme bildirimi',
    label: 'Bildirim sınırı',
    placeholder: 'ör. 10.000',
    help: 'Bu tutar ve üstü ödeme yapılınca sana bildirim gelir; 0 kapatır. Çalışanın kasadan ya da toptancıya yaptığı ödemeler; kendi ödemen bildirilmez. Yeni toptancı açılınca ve vergi numarası değişince her zaman bildirilir.',
    current: business.cikisEsigi,
    mayBeOff: true,
  });
  if (cikisEsigi === undefined) return;
  saveBusinessSettings(business, { cikisEsigi });
  showSnackMessage(cikisEsigi ? 'Bildirim sınırı kaydedildi.' : 'Büyük ödeme bildirimi kapandı.');
}

export async function editCountLimit(business: UserRecord): Promise<void> {
  const title = countThresholdTitle(business);
  const sayimEsigi = await openDialog(AmountLimitDialog, {
    title,
    label: 'Sınır',
    placeholder: 'ör. 1.000',
    help: business.isletme
      ? 'Sayımda toplam fark bu tutarın altındaysa muhasebe de onaylar, üstündeyse yalnız sen. Tek bir kalemin farkı bu tutarı aşarsa o kalem bir kez yeniden sayılır.'
      : 'Tek bir kalemin farkı bu tutarı aşarsa o kalem bir kez yeniden sayılır.',
    current: business.sayimEsigi,
  });
  if (sayimEsigi === undefined) return;
  saveBusinessSettings(business, { sayimEsigi });
  showSnackMessage(`${title} kaydedildi.`);
}

export async function editPurchaseLimit(business: UserRecord): Promise<void> {
  const satinAlmaEsigi = await openDialog(AmountLimitDialog, {
    title: 'Satın alma onay sınırı',
    label: 'Sınır',
    help: 'Bu tutarın (KDV hariç) üstündeki satın alma talebi senin ya da müdürün onayına gelir; altı onaysız siparişe geçer.',
    current: business.satinAlmaEsigi,
  });
  if (satinAlmaEsigi === undefined) return;
  saveBusinessSettings(business, { satinAlmaEsigi });
  showSnackMessage('Satın alma onay sınırı kaydedildi.');
}

/** What the business wants to turn over in a month; its owner sees how far he is. */
export async function editMonthlyTarget(business: UserRecord): Promise<void> {
  const ciroHedefi = await openDialog(AmountLimitDialog, {
    title: 'Aylık ciro hedefi',
    label: 'Hedef',
    help: 'Boş bırakırsan hedef kalkar.',
    current: business.ciroHedefi || undefined,
    mayBeOff: true,
  });
  if (ciroHedefi === undefined) return;
  saveBusinessSettingsChange(business, { ciroHedefi }, 'Ciro hedefi');
  showSnackMessage(ciroHedefi ? `Aylık hedef ${formatLira(ciroHedefi)}.` : 'Aylık hedef kaldırıldı.');
}

function AmountLimitDialog(dialog: AmountLimit & { close: (amount?: number) => void }) {
  const { title, label, placeholder, help, current, mayBeOff, close } = dialog;
  const [typed, setTyped] = useState(current === undefined ? '' : formatNumberTr(current));
  const [problem, setProblem] = useState<string>();

  function save() {
    const amount = enteredAmount(typed);
    if (amount > 0 || mayBeOff) close(amount);
    else setProblem('Sınır tutarını yaz.');
  }

  return (
    <LimitDialogFrame title={title} help={help} onSave={save} onCancel={() => close()}>
      <AmountField
        autoFocus
        label={label}
        placeholder={placeholder}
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
