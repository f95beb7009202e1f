/*
 * Lets the technician choose one line of the material in his vehicle and gives it back as a
 * promise. The sheet shows the given choices in their order; a tap closes it with the tapped line,
 * and that line is what the caller gets.
 */
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { SheetAction } from '#/kit/dialogs/SheetAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { MaterialLine } from '#/model/materialLine';
import IconShipping from '~icons/ic/outline-local-shipping';

interface VehicleChoice {
  line: MaterialLine;
  /**
   * How much can still be taken for the job. The sheet shows this and not `line.miktar`: of 5 in
   * the vehicle, 3 of them delivered for the job, it says 2.
   */
  free: number;
}

/** Undefined when the sheet was left, or there is nothing to choose, which has been said then. */
export async function pickVehicleMaterial(
  choices: readonly VehicleChoice[],
): Promise<MaterialLine | undefined> {
  if (choices.length > 0) return openDialog(VehicleMaterialSheet, { choices });
  showSnackMessage('Aracında bu işe ayrılmamış malzeme yok.');
  return undefined;
}

interface VehicleMaterialSheetProps {
  choices: readonly VehicleChoice[];
  close: (line?: MaterialLine) => void;
}

function VehicleMaterialSheet({ choices, close }: VehicleMaterialSheetProps) {
  return (
    <SheetFrame title="Aracındaki malzeme">
      {choices.map(({ line, free }) => (
        <SheetAction
          key={line.stokId ?? `${line.ad} ${line.birim}`}
          icon={IconShipping}
          label={line.ad}
          detail={`Araçta ${formatQuantityWithUnit(line.birim, free)}`}
          onTap={() => close(line)}
        />
      ))}
    </SheetFrame>
  );
}
