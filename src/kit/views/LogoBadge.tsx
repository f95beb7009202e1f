import { useState } from 'react';
import { nameInitials } from '#/kit/text/names';
import styles from './LogoBadge.module.css';

interface LogoBadgeProps {
  name: string;
  /** Base64, as the business settings keep it. */
  logo: string | null;
  size: number;
}

/** The business's logo; its monogram when there is none or it can't be drawn. */
export function LogoBadge({ name, logo, size }: LogoBadgeProps) {
  const [brokenLogo, setBrokenLogo] = useState('');
  const sizes = { width: size, height: size, fontSize: size };
  if (!logo || logo === brokenLogo) {
    return (
      <span className={styles.monogram} style={sizes} aria-hidden>
        <span className={styles.letters}>{nameInitials(name)}</span>
      </span>
    );
  }
  return (
    <span className={styles.frame} style={sizes}>
      <img
        className={styles.logo}
        src={`data:image/*;base64,${logo}`}
        alt=""
        decoding="sync"
        onError={() => setBrokenLogo(logo)}
      />
    </span>
  );
}
