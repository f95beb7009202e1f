import { useState } from 'react';
import styles from './SignatureImage.module.css';

interface SignatureImageProps {
  /** A PNG in Base64. */
  image: string;
  height: number;
  label: string;
}

/** Signatures are drawn in ink, so they need white paper in the dark theme too. */
export function SignatureImage({ image, height, label }: SignatureImageProps) {
  const [damaged, setDamaged] = useState('');
  if (!image || damaged === image) return null;
  return (
    <img
      className={styles.paper}
      src={`data:image/png;base64,${image}`}
      alt={label}
      style={{ height }}
      onError={() => setDamaged(image)}
    />
  );
}
