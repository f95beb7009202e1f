import { deviceFields } from '#/field/workshop/intakeForm';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { type CustomerDeviceRecord, deviceChoiceLabels } from '#/model/device';

interface DeviceOfCustomerProps {
  devices: readonly CustomerDeviceRecord[];
  chosenId: string | null;
  /** Gives the form's fields that describe the device. */
  onChosen: (fields: ReturnType<typeof deviceFields>) => void;
}

const other = 'Başka cihaz';

export function DeviceOfCustomer({ devices, chosenId, onChosen }: DeviceOfCustomerProps) {
  const labels = deviceChoiceLabels(devices);
  const selected = (chosenId && labels.get(chosenId)) || other;

  function choose([label = other]: Iterable<string>) {
    // What was typed for another device stays when its chip is tapped again.
    if (label !== selected || label !== other) onChosen(deviceFields(devices.find(isCalled(label))));
  }
  const isCalled = (label: string) => (one: CustomerDeviceRecord) => labels.get(one.id) === label;

  return (
    <>
      <SectionHeading title="Müşterinin cihazı" />
      <ChoiceChipGroup
        label="Müşterinin cihazı"
        options={[...labels.values(), other]}
        selected={new Set([selected])}
        onChanged={choose}
      />
    </>
  );
}
