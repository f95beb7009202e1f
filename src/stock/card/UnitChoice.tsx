import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { lineUnitChoices } from '#/model/lineItem';
import type { ProductEditor } from '#/stock/card/useProductEditor';

export const UnitChoice = ({ editor: { form, edit } }: { editor: ProductEditor }) => (
  <>
    <SectionHeading title="Birim" />
    <SingleChoice
      label="Birim"
      options={lineUnitChoices}
      value={form.birim}
      onChosen={(birim) => edit({ birim })}
    />
  </>
);
