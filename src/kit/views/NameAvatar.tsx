import type { CSSProperties } from 'react';
import { avatarColor, avatarInitials } from '#/kit/views/avatarLook';
import IconPerson from '~icons/ic/outline-person';
import styles from './NameAvatar.module.css';

/** The name itself stands beside it, so a screen reader skips the circle. */
export function NameAvatar({ name, radius }: { name: string; radius: number }) {
  const initials = avatarInitials(name);
  const size = { width: 2 * radius, height: 2 * radius };
  if (!initials) {
    return (
      <span className={styles.nameless} style={{ ...size, fontSize: 1.05 * radius }} aria-hidden>
        <IconPerson width="1em" height="1em" />
      </span>
    );
  }
  const colors = { '--ofPerson': avatarColor(name) } as CSSProperties;
  return (
    <span className={styles.named} style={{ ...size, ...colors, fontSize: 0.72 * radius }} aria-hidden>
      {initials}
    </span>
  );
}
