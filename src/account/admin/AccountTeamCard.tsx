import Button from '@mui/material/Button';
import { AccountTeamRow } from '#/account/admin/AccountTeamRow';
import { openAddStaffDialog } from '#/account/admin/AddStaffDialog';
import { watchAccountTeam } from '#/data/businessQueries';
import { useWatch } from '#/data/useWatch';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { Card } from '#/kit/frames/Card';
import { LoadErrorNotice } from '#/kit/views/LoadErrorNotice';
import type { UserRecord } from '#/model/user';
import IconPersonAdd from '~icons/ic/outline-person-add-alt';
import styles from './AccountTeamCard.module.css';

/** The staff of any business, for an administrator. The owner's own view is `TeamCard`. */
export function AccountTeamCard({ business }: { business: UserRecord }) {
  const { value: team = [], error, retry } = useWatch(() => watchAccountTeam(business.id), [business.id]);
  return (
    <Card title="Ekip">
      {error !== undefined && <LoadErrorNotice what="ekip" onReload={retry} />}
      <AlignedRows>
        {team.map((member) => (
          <AccountTeamRow key={member.id} member={member} business={business} />
        ))}
      </AlignedRows>
      <Button
        className={styles.add}
        startIcon={<IconPersonAdd />}
        onClick={() => openAddStaffDialog(business)}
      >
        Çalışan ekle
      </Button>
    </Card>
  );
}
