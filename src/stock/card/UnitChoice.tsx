import { SingleChoice } from '#/kit/controls/SingleChoice';
import { lineUnitChoices } from '#/model/lineItem';
import type { ProductEditor } from '#/stock/card/useProductEditor';

export const UnitChoice = ({ editor: { form, edit } }: { editor: ProductEditor }) => (
  <SingleChoice
    label="Birim"
    options={lineUnitChoices}
    value={form.birim}
    onChosen={(birim) => edit({ birim })}
  />
);
