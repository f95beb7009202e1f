import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { lineUnits } from '#/quotes/lines/lineForm';
import type { ProductEditor } from '#/stock/card/useProductEditor';

export const UnitChoice = ({ editor: { form, edit } }: { editor: ProductEditor }) => (
  <ChoiceChipGroup
    label="Birim"
    options={lineUnits}
    selected={new Set([form.birim])}
    keepOneSelected
    onChanged={([birim]) => edit({ birim: birim! })}
  />
);
