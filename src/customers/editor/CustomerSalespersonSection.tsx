import { useBusiness, useRights } from '#/account/appState';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { Note } from '#/kit/views/Note';
import { onlySellsHere, salesStaffChoices } from '#/model/rights';

interface CustomerSalespersonSectionProps {
  uid: string;
  /** Who has the customer until this is saved; "" for nobody. */
  former: string;
  /** "" for nobody. */
  onChosen: (uid: string) => void;
}

/** For whoever gives customers to the sales staff; salespeople themselves don't see it. */
export function CustomerSalespersonSection({ uid, former, onChosen }: CustomerSalespersonSectionProps) {
  const business = useBusiness();
  const { canSell, isSalesOnly } = useRights();
  const staff = salesStaffChoices(business, former);
  if (!business.isletme || !canSell || isSalesOnly || staff.length === 0) return null;
  return (
    <>
      <SectionHeading title="Satışçısı" />
      <Note>Satışçı yalnız kendi müşterisini ve teklifini görür.</Note>
      <SingleChoice
        label="Satışçısı"
        options={staff}
        value={uid}
        canBeEmptied
        onChosen={(chosen = '') => onChosen(chosen)}
      />
      {uid !== former && onlySellsHere(business, former) && <Note>Açık teklifi varsa ofis sürdürür.</Note>}
    </>
  );
}
