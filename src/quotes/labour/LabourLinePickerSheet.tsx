import { useState } from 'react';
import type { LabourLine } from '#/model/labourLine';
import { LabourListStep } from '#/quotes/labour/LabourListStep';
import { LabourQuantityStep } from '#/quotes/labour/LabourQuantityStep';
import { fieldsOfLabourLine, type LabourFields, listedLabourLine } from '#/quotes/labour/labourChoice';
import { ManualLabourStep } from '#/quotes/labour/ManualLabourStep';
import type { LabourQuestion } from '#/quotes/labour/pickLabourLine';

interface LabourLinePickerSheetProps extends LabourQuestion {
  close: (line?: LabourLine) => void;
}

export function LabourLinePickerSheet({ items, line, warnsOfApproval, close }: LabourLinePickerSheetProps) {
  const [item, choose] = useState(() => items.find(({ id }) => id !== '' && id === line?.kalemId));
  const [isManual, setManual] = useState(items.length === 0 || (line !== undefined && !item));
  const [query, setQuery] = useState('');
  const [fields, setFields] = useState(() => fieldsOfLabourLine(line));
  const change = (changes: Partial<LabourFields>) => setFields((before) => ({ ...before, ...changes }));
  const confirmLabel = line ? 'Kaydet' : 'Ekle';

  function writeByHand() {
    if (!fields.ad.trim()) change({ ad: query.trim() });
    setManual(true);
  }

  if (isManual) {
    return (
      <ManualLabourStep
        fields={fields}
        onChanged={change}
        warnsOfApproval={warnsOfApproval}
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
