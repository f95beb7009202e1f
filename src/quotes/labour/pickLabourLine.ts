import { openDialog } from '#/kit/pages/pageStack';
import type { LabourLine } from '#/model/labourLine';
import { LabourLinePickerSheet } from '#/quotes/labour/LabourLinePickerSheet';

export interface LabourQuestion {
  /** The line to change; without one a new line is asked for. */
  line?: LabourLine | undefined;
  /** Beside a price list, a price typed by hand sends the whole quote to its approver. */
  needsApprover: boolean;
}

/** Asks for labour from the price list, or typed by hand. */
export const pickLabourLine = (question: LabourQuestion): Promise<LabourLine | undefined> =>
  openDialog(LabourLinePickerSheet, question);
