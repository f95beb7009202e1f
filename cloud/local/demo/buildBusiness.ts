import type { Department } from '#/model/departments';
import type { Fields, Write } from '#/model/writes';

export interface Person {
  /** Signs in with it; it is his uid too, so that records can name him. */
  userName: string;
  name: string;
  departments?: Department[];
  phone?: string;
  givesAppointments?: boolean;
}

export interface BusinessPlan {
  /** The owner's user name, which is the uid of the business too. */
  owner: string;
  /** What his document says beside the usual: `firmaAdi`, `isletme`, settings. */
  profile?: Fields;
  team?: Person[];
  /** Below the business: { "musteriler/demir": { ad: 'Ayşe Demir' } } */
  documents?: { [path: string]: Fields };
  since?: Date;
}

export interface Built {
  /** The sign-ins to open. */
  userNames: string[];
  writes: Write[];
}

/** A whole business as data: for the demo, and with a few lines of its own for any test. */
export function buildBusiness(plan: BusinessPlan): Built {
  const { owner, profile, team = [], documents = {}, since = new Date('2026-01-05T06:00:00Z') } = plan;
  const ekip = Object.fromEntries(
    team.map(({ userName, name, departments = [], givesAppointments }) => [
      userName,
      {
        ad: name,
        tarih: since,
        departmanlar: departments,
        ...(givesAppointments && { randevuVerir: true }),
      },
    ]),
  );
  const business = { ...account(owner, 'usta', since), firmaAdi: '', sonFormNo: 0, ekip, ...profile };
  const members = team.map((person): Write => {
    const { userName, name, departments = [], phone = '' } = person;
    const employee = {
      ...account(userName, 'calisan', since),
      isletmeUid: owner,
      calisanAdi: name,
      telefon: phone,
      departmanlar: departments,
    };
    return { path: `users/${userName}`, set: employee };
  });
  return {
    userNames: [owner, ...team.map((person) => person.userName)],
    writes: [
      { path: `users/${owner}`, set: business },
      ...members,
      ...Object.entries(documents).map(([path, set]): Write => ({ path: `users/${owner}/${path}`, set })),
    ],
  };
}

const account = (userName: string, rol: string, since: Date) => ({
  kullaniciAdi: userName,
  rol,
  durdu: false,
  olusturma: since,
});
