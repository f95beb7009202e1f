import FormControlLabel from '@mui/material/FormControlLabel';
import Radio from '@mui/material/Radio';
import RadioGroup from '@mui/material/RadioGroup';
import { useState } from 'react';
import { saveBusinessSettings, saveBusinessSettingsChange } from '#/account/saveBusinessSettings';
import { AmountField } from '#/kit/controls/AmountField';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { enteredAmount } from '#/kit/text/money';
import { formatNumberTr } from '#/kit/text/numbers';
import type { UserRecord } from '#/model/user';
import { LimitDialogFrame } from '#/settings/thresholds/LimitDialogFrame';
import { PercentField } from '#/settings/thresholds/PercentField';
import { enteredPercent } from '#/settings/thresholds/thresholdRows';

interface QuoteLimits {
  /** 0 sends every quote to approval. */
  onayEsigi: number;
  mudurIndirimSiniri: number;
}

export async function editQuoteLimit(business: UserRecord): Promise<void> {
  const limits = await openDialog(QuoteLimitDialog, { current: business });
  if (!limits) return;
  const { onayEsigi, mudurIndirimSiniri } = limits;
  saveBusinessSettingsChange(business, { onayEsigi }, 'Onay sınırı');
  if (mudurIndirimSiniri !== business.mudurIndirimSiniri)
    saveBusinessSettings(business, { mudurIndirimSiniri });
  showSnackMessage('Onay sınırı kaydedildi.');
}

interface QuoteLimitDialogProps {
  current: QuoteLimits;
  close: (limits?: QuoteLimits) => void;
}

function QuoteLimitDialog({ current, close }: QuoteLimitDialogProps) {
  const [approvesAll, setApprovesAll] = useState(current.onayEsigi === 0);
  const [limit, setLimit] = useState(current.onayEsigi ? formatNumberTr(current.onayEsigi) : '');
  const [discount, setDiscount] = useState(String(current.mudurIndirimSiniri));
  const [problems, setProblems] = useState<{ limit?: string; discount?: string }>({});

  function save() {
    const onayEsigi = approvesAll ? 0 : enteredAmount(limit);
    const mudurIndirimSiniri = enteredPercent(discount, 100);
    if (!approvesAll && onayEsigi === 0) return setProblems({ limit: 'Sınır tutarını yaz.' });
    if (mudurIndirimSiniri === undefined) {
      return setProblems({ discount: 'Müdürün indirim oranını 0 ile 100 arasında yaz.' });
    }
    close({ onayEsigi, mudurIndirimSiniri });
  }

  return (
    <LimitDialogFrame
      title="Teklif onay sınırı"
      help="İndirimli ya da ürünü güncel fiyatının altında olan teklif sınırın altında da onaya gider. Müdür bu orana kadar indirimi onaylar, fazlasını sen onaylarsın. Stoktaki liste fiyatından, indirimsiz perakende satış onaysız geçer."
      onSave={save}
      onCancel={() => close()}
    >
      <RadioGroup
        aria-label="Teklif onayı"
        value={approvesAll ? 'all' : 'above'}
        onChange={(_, choice) => setApprovesAll(choice === 'all')}
      >
        <FormControlLabel value="all" control={<Radio />} label="Her teklif onaya gitsin" />
        <FormControlLabel value="above" control={<Radio />} label="Bu tutarın altı onaysız gitsin" />
      </RadioGroup>
      {!approvesAll && (
        <AmountField
          label="Onay sınırı"
          placeholder="ör. 100.000"
          value={limit}
          onChange={(text) => {
            setLimit(text);
            setProblems({});
          }}
          problem={problems.limit}
        />
      )}
      <PercentField
        label="Müdürün onaylayabileceği indirim"
        placeholder="ör. 10"
        value={discount}
        onChange={(text) => {
          setDiscount(text);
          setProblems({});
        }}
        problem={problems.discount}
      />
    </LimitDialogFrame>
  );
}
