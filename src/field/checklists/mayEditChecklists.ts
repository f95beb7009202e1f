import { isEmployeeUser, type UserRecord } from '#/model/user';

export const mayEditChecklists = (person: UserRecord, business: UserRecord): boolean =>
  !isEmployeeUser(person) ||
  !business.isletme ||
  person.departmanlar.some((duty) => duty === 'mudur' || duty === 'muhendis');
