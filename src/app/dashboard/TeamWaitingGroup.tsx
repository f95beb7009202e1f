import Button from '@mui/material/Button';
import { type ReactNode, useState } from 'react';
import type { HomeCard } from '#/app/attention/homeCard';
import { teamGroupSummary } from '#/app/dashboard/waitingForYou';
import { AlertGroupCard } from '#/kit/views/AlertGroupCard';
import type { AppointmentRecord } from '#/model/appointment';
import IconGroups from '~icons/ic/outline-groups';
import IconExpandLess from '~icons/ic/round-expand-less';
import IconExpandMore from '~icons/ic/round-expand-more';
import styles from './TeamWaitingGroup.module.css';

interface TeamWaitingGroupProps {
  count: number;
  cards: readonly HomeCard[];
  carriedOver: readonly AppointmentRecord[];
  children: ReactNode;
}

/** What the staff sees to: the owner may look, and isn't asked to act. */
export function TeamWaitingGroup({ count, cards, carriedOver, children }: TeamWaitingGroupProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  return (
    <div>
      <AlertGroupCard
        icon={IconGroups}
        tone="sonuk"
        title={`Ekipte bekleyenler · ${count} konu`}
        description={teamGroupSummary(cards, carriedOver)}
      >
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
