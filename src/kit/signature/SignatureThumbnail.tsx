import { useState } from 'react';
import styles from './SignatureThumbnail.module.css';

interface SignatureThumbnailProps {
  /** A PNG in Base64, as it is stored; nothing is shown without one, or when it is damaged. */
  image: string | null;
  label?: string;
}

/** Signatures are drawn in ink, so they need white paper in the dark theme too. */
export function SignatureThumbnail({ image, label = 'Müşterinin imzası' }: SignatureThumbnailProps) {
  const [damaged, setDamaged] = useState('');
  if (!image || damaged === image) return null;
  return (
    <img
      className={styles.paper}
      src={`data:image/png;base64,${image}`}
      alt={label}
      onError={() => setDamaged(image)}
    />
  );
}
