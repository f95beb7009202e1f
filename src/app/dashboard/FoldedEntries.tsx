import Button from '@mui/material/Button';
import { type ReactNode, useState } from 'react';
import { AlertGroupCard } from '#/kit/views/AlertGroupCard';
import type { Icon } from '#/kit/views/icon';
import IconExpandLess from '~icons/ic/round-expand-less';
import IconExpandMore from '~icons/ic/round-expand-more';
import styles from './FoldedEntries.module.css';

interface FoldedEntriesProps {
  icon: Icon;
  title: string;
  /** What lies in it, in one line. */
  description: string;
  children: ReactNode;
}

/** Entries that are named in a line, and listed once somebody asks for them. */
export function FoldedEntries({ icon, title, description, children }: FoldedEntriesProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  return (
    <div>
      <AlertGroupCard icon={icon} tone="sonuk" title={title} description={description}>
        <Button
          startIcon={isExpanded ? <IconExpandLess /> : <IconExpandMore />}
          aria-expanded={isExpanded}
          onClick={() => setIsExpanded(!isExpanded)}
        >
          {isExpanded ? 'Gizle' : 'Göster'}
        </Button>
      </AlertGroupCard>
      {isExpanded && <div className={styles.entries}>{children}</div>}
    </div>
  );
}
