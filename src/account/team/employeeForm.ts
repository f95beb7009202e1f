import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { normalizeUserName, userNameProblem } from '#/model/userName';

/** What the owner types to open a sign-in. Without a user name the server makes one of the person's name. */
export const emptyEmployeeForm = { ad: '', soyad: '', tel: '', kullaniciAdi: '' };
export type EmployeeFormValues = typeof emptyEmployeeForm;
export type EmployeeFormProblems = { [Field in keyof EmployeeFormValues]?: string | undefined };

export const employeeFullName = ({ ad, soyad }: EmployeeFormValues) => `${ad} ${soyad}`;

export const tidyEmployeeForm = (typed: EmployeeFormValues): EmployeeFormValues => ({
  ad: typed.ad.trim(),
  soyad: typed.soyad.trim(),
  tel: typed.tel.trim(),
  kullaniciAdi: normalizeUserName(typed.kullaniciAdi),
});

export function validateStaffForm({
  ad,
  soyad,
  tel,
  kullaniciAdi,
}: EmployeeFormValues): EmployeeFormProblems {
  const problems: EmployeeFormProblems = {};
  if (!ad.trim()) problems.ad = 'Adını yaz.';
  if (!soyad.trim()) problems.soyad = 'Soyadını yaz.';
  if (tel.trim() && !normalizePhoneForWhatsApp(tel)) {
    problems.tel = 'Numara eksik; ör. 0532 123 45 67.';
  }
  const problem = userNameProblem(kullaniciAdi);
  if (problem) problems.kullaniciAdi = problem;
  return problems;
}
