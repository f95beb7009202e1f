import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { lineUnitChoices } from '#/model/lineItem';
import type { ProductEditor } from '#/stock/card/useProductEditor';

export const UnitChoice = ({ editor: { form, edit } }: { editor: ProductEditor }) => (
  <ChoiceChipGroup
    label="Birim"
    options={lineUnitChoices}
    selected={new Set([form.birim])}
    keepOneSelected
    onChanged={([birim]) => edit({ birim: birim! })}
  />
);
