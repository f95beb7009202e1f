import { staffStateWrites, teamEntryFields } from '#/account/admin/accountWrites';
import { confirmAccountDeletion } from '#/account/admin/DeleteAccountDialog';
import { commitAndTell, updateUserDocument } from '#/account/admin/updateUserDocument';
import { resetAccountPassword } from '#/account/team/ResetPasswordDialog';
import { firstLetter } from '#/account/team/TeamMemberRow';
import { staffName } from '#/account/team/teamMembers';
import { type MenuAction, MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { InitialsBadge } from '#/kit/views/InitialsBadge';
import { ListRow } from '#/kit/views/ListRow';
import type { UserRecord } from '#/model/user';
import { removed } from '#/model/writes';

export function AccountTeamRow({ member, business }: { member: UserRecord; business: UserRecord }) {
  const isInTeam = member.id in business.ekip;
  const name = staffName(member);
  return (
    <ListRow
      leading={<InitialsBadge text={firstLetter(member.calisanAdi)} muted={member.durdu || !isInTeam} />}
      title={name}
      detail={joinNonBlankWithDot([
        member.kullaniciAdi,
        isInTeam ? '' : 'ekipten çıkarıldı',
        member.durdu ? 'durduruldu' : '',
      ])}
      trailing={<MoreActionsMenu tooltip={`${name}: işlemler`} actions={actionsFor(member, business)} />}
    />
  );
}

function actionsFor(member: UserRecord, business: UserRecord): MenuAction[] {
  const name = staffName(member);
  const { durdu } = member;
  return [
    member.id in business.ekip
      ? {
          label: 'Ekipten çıkar',
          onSelected: () =>
            updateUserDocument(business.id, { [`ekip.${member.id}`]: removed }, `${name} ekipten çıkarıldı.`),
        }
      : {
          label: 'Ekibe geri al',
          onSelected: () =>
            updateUserDocument(business.id, teamEntryFields(member.id, name, durdu), 'Ekibe geri alındı.'),
        },
    {
      label: durdu ? 'Yeniden aç' : 'Durdur',
      onSelected: () =>
        commitAndTell(
          staffStateWrites(member.id, !durdu, business),
          durdu ? 'Çalışan açıldı.' : 'Çalışan durduruldu.',
        ),
    },
    { label: 'Şifre sıfırla', onSelected: () => resetAccountPassword(member) },
    { label: 'Hesabı sil', destructive: true, onSelected: () => confirmAccountDeletion(member) },
  ];
}
