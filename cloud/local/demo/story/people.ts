import type { Person } from '#cloud/local/demo/buildBusiness';

/** Numbers that begin like these are given to nobody. */
export const phoneNumber = (number: number) =>
  `0500 000 ${String(number)
    .padStart(4, '0')
    .replace(/(..)(..)/, '$1 $2')}`;

const member = (userName: string, name: string, phone: number): Person => ({
  userName,
  name,
  departments: [userName.replace(/\d/, '') as NonNullable<Person['departments']>[number]],
  phone: phoneNumber(phone),
});

/** Everybody who can work in such a firm. A person's user name is his uid too. */
export const team: Person[] = [
  member('mudur', 'Selim Arslan', 2),
  member('muhendis', 'Derya Koç', 3),
  { ...member('satis', 'Burak Tan', 4), givesAppointments: true },
  member('ofis', 'Elif Şahin', 5),
  member('depo', 'Kemal Uslu', 6),
  member('muhasebe', 'Hülya Er', 7),
  member('usta1', 'Hasan Çelik', 8),
  member('usta2', 'Yiğit Özdemir', 9),
  member('usta3', 'Emre Aydın', 10),
];

export type Uid =
  'patron' | 'mudur' | 'muhendis' | 'satis' | 'ofis' | 'depo' | 'muhasebe' | 'usta1' | 'usta2' | 'usta3';

export const ownerName = 'Nermin Poyraz';
const names = new Map(team.map(({ userName, name }) => [userName, name]));

/** As it stands under a record. */
export const nameOf = (uid: Uid) => names.get(uid) ?? `${ownerName} (patron)`;

export const technicians = ['usta1', 'usta2', 'usta3'] as const;
export type Technician = (typeof technicians)[number];

/** Hasan and Emre share the firm's van; Yiğit drives his own. */
export const teamVan = { id: 'transit', ad: 'Transit', plaka: '34 PRZ 018', uyeler: ['usta1', 'usta3'] };
export const holderOf = (technician: Technician) =>
  teamVan.uyeler.includes(technician) ? `arac_${teamVan.id}` : technician;
