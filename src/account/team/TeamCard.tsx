import Button from '@mui/material/Button';
import { useState } from 'react';
import { useBusiness, useCurrentUser } from '#/account/appState';
import { teamPage } from '#/account/pages';
import { addStaffMember } from '#/account/team/addStaffMember';
import { handleTeamCardMemberAction } from '#/account/team/staffActions';
import { closedMark, passwordMark, TeamMemberRow } from '#/account/team/TeamMemberRow';
import { memberStateLabel, staffName, teamGroups } from '#/account/team/teamMembers';
import { useStaffFlow } from '#/account/team/useStaffFlow';
import { useLive } from '#/data/useLive';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { Card } from '#/kit/frames/Card';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { pushScreen } from '#/kit/pages/pageStack';
import { useNow } from '#/kit/useNow';
import type { TeamMember } from '#/model/rights';
import { isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';
import IconGroupAdd from '~icons/ic/outline-group-add';
import IconPersonAdd from '~icons/ic/outline-person-add-alt';
import styles from './TeamCard.module.css';

const shownAtFirst = 3;

/** "Ekibim" on the settings page. Only who has a team of his own sees it. */
export function TeamCard() {
  const person = useCurrentUser();
  return isEmployeeUser(person) || isSalesRepresentative(person) ? null : <OwnTeam />;
}

function OwnTeam() {
  const flow = useStaffFlow();
  const business = useBusiness();
  const staff = useLive(flow.session.staffAccounts);
  const now = useNow();
  const [showAll, setShowAll] = useState(false);
  const { signed, withoutSignIn, closedOutside } = teamGroups(business, staff);
  const openActions = (account: UserRecord) => handleTeamCardMemberAction(account, flow);

  function signedRow({ entry, account }: { entry: TeamMember; account: UserRecord | undefined }) {
    return (
      <TeamMemberRow
        key={entry.uid}
        name={account ? staffName(account) : entry.ad}
        subtitle={memberStateLabel(entry.departmanlar, account, staff !== undefined)}
        mark={account && passwordMark(account, now)}
        onTap={account && (() => openActions(account))}
      />
    );
  }

  return (
    <Card title="Ekibim">
      <AlignedRows>{(showAll ? signed : signed.slice(0, shownAtFirst)).map(signedRow)}</AlignedRows>
      {signed.length > shownAtFirst && (
        <Button className={styles.more} onClick={() => setShowAll(!showAll)}>
          {showAll ? 'Daha az göster' : `+${signed.length - shownAtFirst} kişi`}
        </Button>
      )}
      {withoutSignIn.length > 0 && (
        <SectionHeading title={`Giriş hesabı yok · ${withoutSignIn.length} kişi`} />
      )}
      <AlignedRows>
        {withoutSignIn.map((entry) => (
          <TeamMemberRow
            key={entry.uid}
            name={entry.ad}
            subtitle={memberStateLabel(entry.departmanlar, undefined, true)}
          />
        ))}
      </AlignedRows>
      {closedOutside.length > 0 && <SectionHeading title={`Girişi kapalı · ${closedOutside.length} kişi`} />}
      <AlignedRows>
        {closedOutside.map((account) => (
          <TeamMemberRow
            key={account.id}
            name={staffName(account)}
            subtitle={memberStateLabel([], account, true)}
            mark={closedMark}
            dimmed
            onTap={() => openActions(account)}
          />
        ))}
      </AlignedRows>
      {business.isletme ? (
        <Button
          variant="outlined"
          className={styles.button}
          startIcon={<IconGroupAdd />}
          onClick={() => pushScreen(teamPage)}
        >
          Ekip › Çalışan ekle
        </Button>
      ) : (
        <Button
          variant="contained"
          className={styles.button}
          startIcon={<IconPersonAdd />}
          onClick={() => addStaffMember(flow)}
        >
          Çalışan hesabı aç
        </Button>
      )}
      {(signed.length > 0 || withoutSignIn.length > 0 || closedOutside.length > 0) && (
        <p className={styles.hint}>
          Ayrılan çalışanın girişini kapatmak ya da şifresini yenilemek için adına dokun.
        </p>
      )}
    </Card>
  );
}
