import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { deviceChoiceLabels } from '#/model/device';
import type { QuoteEditor } from '#/quotes/editor/useQuoteEditor';
import styles from './sections.module.css';

const none = 'Genel';

/** Which of the customer's devices the quote is about. */
export function DeviceChoice({ editor: { devices, device, change } }: { editor: QuoteEditor }) {
  const labels = deviceChoiceLabels(devices);
  return (
    <section className={styles.section}>
      <SectionHeading title="Cihaz" />
      <ChoiceChipGroup
        label="Cihaz"
        options={[none, ...labels.values()]}
        selected={new Set([device ? labels.get(device.id)! : none])}
        keepOneSelected
        onChanged={([chosen]) =>
          change({ cihazId: devices.find((one) => labels.get(one.id) === chosen)?.id ?? null })
        }
      />
    </section>
  );
}
