import { deviceFields } from '#/field/workshop/intakeForm';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { type CustomerDeviceRecord, deviceChoices } from '#/model/device';

interface DeviceOfCustomerProps {
  devices: readonly CustomerDeviceRecord[];
  chosenId: string | null;
  /** Gives the form's fields that describe the device. */
  onChosen: (fields: ReturnType<typeof deviceFields>) => void;
}

const other = { key: null, label: 'Başka cihaz' };

export function DeviceOfCustomer({ devices, chosenId, onChosen }: DeviceOfCustomerProps) {
  const chosen = devices.find(({ id }) => id === chosenId);

  function choose(id: string | null = null) {
    // What was typed for another device stays when its chip is tapped again.
    if (id || chosen) onChosen(deviceFields(devices.find((one) => one.id === id)));
  }

  return (
    <>
      <SectionHeading title="Müşterinin cihazı" />
      <SingleChoice
        label="Müşterinin cihazı"
        options={[...deviceChoices(devices), other]}
        value={chosen?.id ?? null}
        canBeEmptied
        onChosen={choose}
      />
    </>
  );
}
