/*
 * Shows the customer's signature with the signer's name, or the button to ask for one. Both ways
 * lead to the same `onTake`, so signing again is no separate case.
 */
import Button from '@mui/material/Button';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { SignatureThumbnail } from '#/kit/signature/SignatureThumbnail';
import IconDraw from '~icons/ic/outline-draw';
import styles from './sections.module.css';

interface SignatureSectionProps {
  /**
   * Base64 of the PNG, as JobFinishScreen stores it. As long as it is empty, the button stands
   * here instead.
   */
  image: string;
  signer: string;
  onTake: () => void;
}

export function SignatureSection({ image, signer, onTake }: SignatureSectionProps) {
  return (
    <section className={styles.section}>
      <SectionHeading title="Müşteri imzası" />
      {image ? (
        <div className={styles.signature}>
          <SignatureThumbnail image={image} />
          <span className={styles.texts}>
            <b>{signer}</b>
            <span>Servis formuna basılır</span>
          </span>
          <Button onClick={onTake}>Yeniden</Button>
        </div>
      ) : (
        <Button variant="outlined" startIcon={<IconDraw />} onClick={onTake}>
          Müşteriye imzalat
        </Button>
      )}
    </section>
  );
}
