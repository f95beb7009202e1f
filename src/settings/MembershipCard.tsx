import { useBusiness, useCurrentUser } from '#/account/appState';
import { Card } from '#/kit/frames/Card';
import { LogoBadge } from '#/kit/views/LogoBadge';
import { departments } from '#/model/departments';
import { businessDisplayName, type UserRecord } from '#/model/user';
import styles from './MembershipCard.module.css';

/** Whose team an employee belongs to, and what his duties let him see. */
export function MembershipCard() {
  const person = useCurrentUser();
  const business = useBusiness();
  const businessName = businessDisplayName(business);
  return (
    <Card>
      <div className={styles.head}>
        <LogoBadge name={businessName} logo={business.logo} size={48} />
        <div className={styles.names}>
          <h2 className={styles.business}>{businessName} ekibi</h2>
          <div className={styles.member}>{person.calisanAdi || person.kullaniciAdi}</div>
        </div>
      </div>
      {dutyTexts(person, business).map((text) => (
        <p key={text} className={styles.duty}>
          {text}
        </p>
      ))}
    </Card>
  );
}

function dutyTexts(person: UserRecord, business: UserRecord): string[] {
  if (!business.isletme) {
    return [
      'İşleri, randevuları ve malzemeyi ekiple ortak görürsün. Kasa, rapor ve kayıt silme işletme sahibindedir.',
    ];
  }
  if (person.departmanlar.length === 0) return ['Departman verilmedi; patrona söyle.'];
  return person.departmanlar
    .map((key) => departments.find((department) => department.key === key))
    .filter((department) => department !== undefined)
    .map(({ label, description }) => `${label}: ${saidToMember(description)}`);
}

/** The duties are described to the owner, who gives them. */
const saidToMember = (description: string) => description.replace('sen izin verirsen', 'patron izin verirse');
