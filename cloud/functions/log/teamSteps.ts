import { departmentLabel } from '#/model/departments';
import type { UserRecord } from '#/model/user';
import type { Step } from '#cloud/functions/log/step';

/** Who came into the team, and what he may do there. */
export function teamSteps(before: UserRecord, after: UserRecord): Step[] {
  const steps: [olay: string, yazi: string][] = [];
  for (const [uid, member] of Object.entries(after.ekip)) {
    const earlier = before.ekip[uid];
    const duties = member.departmanlar.map(departmentLabel).join(', ');
    if (!earlier) steps.push(['yeni', `${member.ad}: hesap açıldı${duties && ` · ${duties}`}`]);
    else if (earlier.departmanlar.join() !== member.departmanlar.join()) {
      steps.push(['departman', `${member.ad}: departman ${duties || 'yok'}`]);
    }
    if (earlier && earlier.randevuVerir !== member.randevuVerir) {
      steps.push(['randevu', `${member.ad}: randevu yetkisi ${member.randevuVerir ? 'verildi' : 'alındı'}`]);
    }
  }
  for (const [uid, member] of Object.entries(before.ekip)) {
    if (!(uid in after.ekip)) steps.push(['cikti', `${member.ad}: ekipten çıkarıldı`]);
  }
  return steps.map(([olay, yazi]) => ({ olay: `ekip.${olay}`, yazi }));
}

/** From the employee's own document. */
export function signInSteps(before: UserRecord, after: UserRecord, hasNewPassword: boolean): Step[] {
  const steps: Step[] = [];
  if (before.durdu !== after.durdu) {
    const yazi = `${after.calisanAdi}: giriş ${after.durdu ? 'kapatıldı' : 'açıldı'}`;
    steps.push({ olay: 'ekip.giris', yazi });
  }
  if (hasNewPassword) steps.push({ olay: 'ekip.sifre', yazi: `${after.calisanAdi}: şifre yenilendi` });
  return steps;
}
