import { useBusiness } from '#/account/appState';
import { addStaffMember } from '#/account/team/addStaffMember';
import { handleStaffMemberAction } from '#/account/team/staffActions';
import { memberMark, TeamMemberRow } from '#/account/team/TeamMemberRow';
import { memberStateLabel, staffName, staffSummary, teamGroups } from '#/account/team/teamMembers';
import { useStaffFlow } from '#/account/team/useStaffFlow';
import { useLive } from '#/data/useLive';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import IconGroupAdd from '~icons/ic/outline-group-add';
import IconPersonAdd from '~icons/ic/outline-person-add-alt';
import styles from './TeamPage.module.css';

/** "Ekip": everybody who works for the business, with all that the owner can do for them. */
export function TeamPage() {
  const flow = useStaffFlow();
  const business = useBusiness();
  const staff = useLive(flow.session.staffAccounts);
  const now = useNow();
  const { withoutSignIn } = teamGroups(business, staff);

  return (
    <>
      <TopBar title="Ekip" />
      <PageWidthBox>
        <div className={styles.body}>
          <p className={styles.note}>
            Çalışan silinmez; işten çıkanın girişi kapatılır. Maaşı da önerilmesin diye "Ücret şekli"nden
            "Çalışıyor"u kapat.
          </p>
          {!staff && <LoadingView />}
          {staff?.length === 0 && withoutSignIn.length === 0 && (
            <EmptyState icon={IconGroupAdd} message="Ekipte çalışan yok. “Çalışan ekle” ile ekle." />
          )}
          {staff?.map((member) => (
            <div key={member.id} className={styles.card}>
              <TeamMemberRow
                name={staffName(member)}
                subtitle={staffSummary(member, business)}
                mark={memberMark(member, business, now)}
                dimmed={member.durdu}
                onTap={() => handleStaffMemberAction(member, flow)}
              />
            </div>
          ))}
          {withoutSignIn.length > 0 && (
            <SectionHeading title={`Giriş hesabı yok · ${withoutSignIn.length} kişi`} />
          )}
          {withoutSignIn.map((entry) => (
            <div key={entry.uid} className={styles.card}>
              <TeamMemberRow
                name={entry.ad}
                subtitle={memberStateLabel(entry.departmanlar, undefined, true)}
              />
            </div>
          ))}
        </div>
      </PageWidthBox>
      <FloatingAction icon={IconPersonAdd} label="Çalışan ekle" onPressed={() => addStaffMember(flow)} />
    </>
  );
}
