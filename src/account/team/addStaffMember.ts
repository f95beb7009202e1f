import { callTeamFunction } from '#/account/team/callTeamFunction';
import { chooseDepartments } from '#/account/team/DepartmentChoiceDialog';
import { askEmployeeForm } from '#/account/team/EmployeeFormDialog';
import { type EmployeeFormValues, employeeFullName } from '#/account/team/employeeForm';
import { showStaffCredentials } from '#/account/team/showStaffCredentials';
import { staffPayroll } from '#/account/team/staffPayroll';
import type { StaffFlow } from '#/account/team/useStaffFlow';
import { newRequestId } from '#/data/cloudFunctions';
import type { StaffPayProfile } from '#/model/payProfile';
import { businessDisplayName } from '#/model/user';

/** What has been answered so far. */
interface Draft {
  form?: EmployeeFormValues;
  /** Only in a business, where duties decide what a person sees. */
  departments?: string[] | undefined;
  /** Asked once; without an answer it is chosen later. */
  pay?: { profile: StaffPayProfile | undefined } | undefined;
  userNameProblem?: string;
}

/** Opens a sign-in for somebody new. A refused user name leads back to the form, and to no other question. */
export async function addStaffMember(flow: StaffFlow, draft: Draft = {}): Promise<void> {
  const isTeam = flow.session.business.value.isletme;
  let { departments, pay } = draft;
  const form = await askEmployeeForm({
    title: isTeam ? 'Çalışan ekle' : 'Çalışan hesabı aç',
    confirmLabel: isTeam && !departments ? 'Devam: departman' : 'Hesabı aç',
    values: draft.form,
    userNameProblem: draft.userNameProblem,
  });
  if (!form || !flow.isHere()) return;
  if (isTeam) {
    const name = employeeFullName(form);
    departments ??= await chooseDepartments(`${name} · departman`);
    if (!departments || !flow.isHere()) return;
    // Where the question doesn't come, what was answered before it counts all the same.
    pay ??= { profile: await askPay(name, departments).catch(() => undefined) };
    if (!flow.isHere()) return;
  }
  await openSignIn(flow, { form, departments, pay }, newRequestId());
}

const askPay = async (name: string, departments: readonly string[]) =>
  staffPayroll.get()?.askPayArrangement({
    name,
    title: `${name} · ücret`,
    cancelLabel: 'Sonra seç',
    sells: departments.includes('satis'),
  });

async function openSignIn(
  flow: StaffFlow,
  employee: Draft & { form: EmployeeFormValues },
  requestId: string,
): Promise<void> {
  const { form, departments, pay } = employee;
  const answer = await callTeamFunction(
    departments ? 'ekipCalisanEkle' : 'bireyselCalisanAc',
    departments ? { ...form, departmanlar: departments } : form,
    'Hesap açılıyor…',
    {
      requestId,
      onUserNameProblem: (userNameProblem) => void addStaffMember(flow, { ...employee, userNameProblem }),
      tryAgain: () => void openSignIn(flow, employee, requestId),
    },
  );
  if (!answer) return;
  const name = employeeFullName(form);
  if (pay?.profile) {
    const profile = { ...pay.profile, id: answer.uid, ad: name, not: '', aktif: true };
    staffPayroll.get()?.savePayProfile(profile);
  }
  if (!flow.isHere()) return;
  await showStaffCredentials(
    {
      name,
      businessName: businessDisplayName(flow.session.business.value),
      userName: answer.kullaniciAdi,
      password: answer.sifre,
      departments,
    },
    form.tel,
  );
}
