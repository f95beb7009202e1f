import { callTeamFunction, callTeamFunctionQuietly } from '#/account/team/callTeamFunction';
import { closeMemberSignIn } from '#/account/team/closeMemberSignIn';
import { chooseDepartments } from '#/account/team/DepartmentChoiceDialog';
import { askStaffAction } from '#/account/team/StaffActionsSheet';
import { showStaffCredentials } from '#/account/team/showStaffCredentials';
import { staffPayroll } from '#/account/team/staffPayroll';
import { staffName } from '#/account/team/teamMembers';
import type { StaffFlow } from '#/account/team/useStaffFlow';
import { readOneSoon } from '#/data/query';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { appointmentGiversText } from '#/model/appointmentGivers';
import { payProfile } from '#/model/payProfile';
import { businessDisplayName, type UserRecord } from '#/model/user';

/** A tap on a member on the card "Ekibim": password and sign-in. */
export async function handleTeamCardMemberAction(member: UserRecord, flow: StaffFlow): Promise<void> {
  const action = await askStaffAction({ member, business: undefined });
  if (!flow.isHere()) return;
  if (action === 'sifre') await renewStaffPassword(member, flow);
  if (action === 'durum') {
    if (!member.durdu) return closeMemberSignIn(member, flow);
    const request = { uid: member.id, kapali: false };
    if (await callTeamFunctionQuietly('ekipCalisanDurum', request)) showSnackMessage('Giriş açıldı.');
  }
}

/** A tap on a member on the staff page of a business: all that the owner can do for him. */
export async function handleStaffMemberAction(member: UserRecord, flow: StaffFlow): Promise<void> {
  const action = await askStaffAction({ member, business: flow.session.business.value });
  if (!action || !flow.isHere()) return;
  const { id: uid, departmanlar } = member;
  const name = staffName(member);
  switch (action) {
    case 'dep':
      return changeDepartments(member, flow);
    case 'ucret':
      return editPay(member, flow);
    case 'cari':
      staffPayroll.get()?.openStaffAccount({ uid, name, isTechnician: departmanlar.includes('usta') });
      return;
    case 'randevuAc':
    case 'randevuKapat':
      return setAppointmentRight(member, action === 'randevuAc');
    case 'sifre':
      return renewStaffPassword(member, flow);
    case 'durum':
      return member.durdu ? reopenSignIn(member) : closeMemberSignIn(member, flow);
  }
}

/** What couldn't be read isn't edited: saved, it would take the place of what was agreed. */
async function editPay(member: UserRecord, { session, isHere }: StaffFlow): Promise<void> {
  const { id: uid, departmanlar } = member;
  const reading = readOneSoon(session.repository.path('maaslar', uid), payProfile.read);
  const stored = await whileBusy('Ücret şekline bakılıyor…', reading).catch(() => undefined);
  if (!isHere()) return;
  if (stored === undefined)
    return showSnackMessage('Ücret şekli okunamadı; internet bağlantını kontrol edip yeniden dene.');
  const sells = departmanlar.includes('satis');
  staffPayroll
    .get()
    ?.editPayArrangement({ uid, name: staffName(member), sells, stored: stored ?? undefined });
}

async function changeDepartments(member: UserRecord, { isHere }: StaffFlow): Promise<void> {
  const departmanlar = await chooseDepartments(`${staffName(member)} · departman`, member.departmanlar);
  if (!departmanlar || !isHere()) return;
  const request = { uid: member.id, departmanlar };
  if (await callTeamFunction('ekipCalisanDepartman', request, 'Departman değiştiriliyor…')) {
    showSnackMessage('Departman değişti; yeniden girişte geçerli olur.');
  }
}

async function setAppointmentRight(member: UserRecord, on: boolean): Promise<void> {
  const busyText = on ? 'Randevu yetkisi açılıyor…' : 'Randevu yetkisi kapatılıyor…';
  if (!(await callTeamFunction('ekipRandevuYetkisi', { uid: member.id, acik: on }, busyText))) return;
  const name = staffName(member);
  showSnackMessage(
    on
      ? `${name} artık iş planını görür ve müşterinin onayladığı tekliften randevu verir.`
      : `${name} artık randevu vermez; randevuyu ${appointmentGiversText()} verir.`,
  );
}

async function reopenSignIn({ id: uid }: UserRecord): Promise<void> {
  if (await callTeamFunction('ekipCalisanDurum', { uid, kapali: false }, 'Giriş açılıyor…')) {
    showSnackMessage('Giriş açıldı.');
  }
}

/** The screen is covered meanwhile: a second renewal would make the password that is shown first worthless. */
async function renewStaffPassword(member: UserRecord, { session, isHere }: StaffFlow): Promise<void> {
  const name = staffName(member);
  const sure = await confirmAction({
    title: 'Şifre sıfırlansın mı?',
    text: `${name} için yeni şifre üretilir; açık oturumları kapanır.`,
    yes: 'Sıfırla',
    destructive: false,
  });
  if (!sure || !isHere()) return;
  const answer = await callTeamFunction('ekipCalisanSifre', { uid: member.id }, 'Yeni şifre hazırlanıyor…');
  if (!answer || !isHere()) return;
  await showStaffCredentials(
    {
      name,
      businessName: businessDisplayName(session.business.value),
      userName: answer.kullaniciAdi,
      password: answer.sifre,
      departments: member.departmanlar,
    },
    member.telefon,
    'Şifre sıfırlandı',
  );
}
