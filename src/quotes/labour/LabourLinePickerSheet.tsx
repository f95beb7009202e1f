import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import type { LabourLine } from '#/model/labourLine';
import { isValidLabourPriceItem } from '#/model/quoteApproval';
import { LabourListStep } from '#/quotes/labour/LabourListStep';
import { LabourQuantityStep } from '#/quotes/labour/LabourQuantityStep';
import { fieldsOfLabourLine, type LabourFields, listedLabourLine } from '#/quotes/labour/labourChoice';
import { ManualLabourStep } from '#/quotes/labour/ManualLabourStep';
import type { LabourQuestion } from '#/quotes/labour/pickLabourLine';

interface LabourLinePickerSheetProps extends LabourQuestion {
  close: (line?: LabourLine) => void;
}

export function LabourLinePickerSheet({ line, needsApprover, close }: LabourLinePickerSheetProps) {
  const items = useLive(useAppState().labourPrices).filter(isValidLabourPriceItem);
  const [item, choose] = useState(() => items.find(({ id }) => id !== '' && id === line?.kalemId));
  const [isManual, setManual] = useState(line !== undefined && !item);
  const [query, setQuery] = useState('');
  const [fields, setFields] = useState(() => fieldsOfLabourLine(line));
  const change = (changes: Partial<LabourFields>) => setFields((before) => ({ ...before, ...changes }));
  const confirmLabel = line ? 'Kaydet' : 'Ekle';

  function writeByHand() {
    if (!fields.ad.trim()) change({ ad: query.trim() });
    setManual(true);
  }

  // Right after signing in the list may still come: it takes the place of a form that nobody has written in.
  if (isManual || items.length === 0) {
    return (
      <ManualLabourStep
        fields={fields}
        onChanged={(changes) => {
          setManual(true);
          change(changes);
        }}
        warnsOfApproval={needsApprover && items.length > 0}
        confirmLabel={confirmLabel}
        onBackToList={items.length > 0 && !line ? () => setManual(false) : undefined}
        onConfirm={close}
      />
    );
  }
  if (item) {
    return (
      <LabourQuantityStep
        item={item}
        quantity={fields.adet}
        onChanged={(adet) => change({ adet })}
        confirmLabel={confirmLabel}
        onBackToList={line ? undefined : () => choose(undefined)}
        onConfirm={(adet) => close(listedLabourLine(item, adet))}
      />
    );
  }
  return (
    <LabourListStep
      items={items}
      query={query}
      onQueryChanged={setQuery}
      // A whole job has no quantity to ask for.
      onChosen={(one) => (one.birim === 'iş' ? close(listedLabourLine(one, 1)) : choose(one))}
      onWriteByHand={writeByHand}
    />
  );
}
