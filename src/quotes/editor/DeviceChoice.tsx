import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { deviceChoices } from '#/model/device';
import type { QuoteEditor } from '#/quotes/editor/useQuoteEditor';
import styles from './sections.module.css';

const none = { key: null, label: 'Genel' };

/** Which of the customer's devices the quote is about. */
export function DeviceChoice({ editor: { devices, device, change } }: { editor: QuoteEditor }) {
  return (
    <section className={styles.section}>
      <SectionHeading title="Cihaz" />
      <SingleChoice
        label="Cihaz"
        options={[none, ...deviceChoices(devices)]}
        value={device?.id ?? null}
        onChosen={(cihazId) => change({ cihazId })}
      />
    </section>
  );
}
