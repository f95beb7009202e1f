import { LogoBadge } from '#/kit/views/LogoBadge';
import styles from './BusinessBrandBlock.module.css';

interface BusinessBrandBlockProps {
  name: string;
  logo: string | null;
  subtitle: string;
}

export function BusinessBrandBlock({ name, logo, subtitle }: BusinessBrandBlockProps) {
  return (
    <div className={styles.block}>
      <LogoBadge name={name} logo={logo} size={42} />
      <div className={styles.texts}>
        <div className={styles.name}>{name}</div>
        {subtitle && <div className={styles.subtitle}>{subtitle}</div>}
      </div>
    </div>
  );
}
