import { joinsTeam } from '#/account/admin/accountWrites';
import { changeAccount } from '#/account/admin/changeAccount';
import { deleteAccount } from '#/account/admin/DeleteAccountDialog';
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
            changeAccount(business.id, { [`ekip.${member.id}`]: removed }, `${name} ekipten çıkarıldı.`),
        }
      : {
          label: 'Ekibe geri al',
          onSelected: () => changeAccount(business.id, joinsTeam(member.id, name), 'Ekibe geri alındı.'),
        },
    {
      label: durdu ? 'Yeniden aç' : 'Durdur',
      onSelected: () =>
        changeAccount(member.id, { durdu: !durdu }, durdu ? 'Çalışan açıldı.' : 'Çalışan durduruldu.'),
    },
    { label: 'Şifre sıfırla', onSelected: () => resetAccountPassword(member) },
    { label: 'Hesabı sil', destructive: true, onSelected: () => deleteAccount(member) },
  ];
}
