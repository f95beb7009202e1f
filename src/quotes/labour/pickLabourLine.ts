import { openDialog } from '#/kit/pages/pageStack';
import type { LabourLine } from '#/model/labourLine';
import type { LabourPriceItem } from '#/model/labourList';
import { LabourLinePickerSheet } from '#/quotes/labour/LabourLinePickerSheet';

export interface LabourQuestion {
  /** The price list as far as it is offered to customers. */
  items: readonly LabourPriceItem[];
  /** The line to change; without one a new line is asked for. */
  line?: LabourLine | undefined;
  /** A price typed by hand sends the whole quote to its approver. */
  warnsOfApproval: boolean;
}

/** Asks for labour from the price list, or typed by hand. */
export const pickLabourLine = (question: LabourQuestion): Promise<LabourLine | undefined> =>
  openDialog(LabourLinePickerSheet, question);
