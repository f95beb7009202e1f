import { expect, test } from 'vitest';
import { departmentsText } from '#/model/departments';
import {
  authorLabel,
  canSeeAppointment,
  computeUserRights,
  isTeamModeManager,
  mayPayStaffMember,
  mayUseStockAndSales,
  purchasingRights,
  staffDepartmentKeys,
  type UserRights,
  workingTechnicians,
  worksHere,
} from '#/model/rights';
import { readUserProfile } from '#/model/user';

const firm = readUserProfile('b', {
  isletme: true,
  firmaAdi: 'Kutup',
  yetkiliAdi: ' ',
  ekip: { giver: { departmanlar: ['satis'], randevuVerir: true } },
});
const alone = readUserProfile('b', {});
const member = (duties: string, uid = 'u') =>
  readUserProfile(uid, { rol: 'calisan', departmanlar: duties.split(' ').filter(Boolean) });

const held = (rights: UserRights) =>
  Object.entries(rights)
    .flatMap(([right, yes]) => (yes ? [right] : []))
    .sort();

// One row a duty, in the words of the agreed table; combinations below.
test.each([
  ['patron', 'paysStaff'],
  ['', ''],
  ['usta', 'isTechnician'],
  ['depo', 'canManageVehicles managesFieldWork managesStock seesPurchases seesStock'],
  ['satis', 'canSell isSalesOnly seesCustomers seesPrices seesStock takesPayments usesQuotes'],
  [
    'ofis',
    'canSell isOffice seesCustomers seesDevices seesJobs seesPrices seesStock takesPayments usesQuotes',
  ],
  [
    'muhendis',
    'approvesJobs canSell isOffice managesFieldWork mayEditChecklists seesCustomers seesDevices seesJobs seesPrices seesStock takesPayments usesQuotes',
  ],
  [
    'mudur',
    'approvesJobs approvesQuotes canManageVehicles canSell isOffice managesFieldWork managesStock mayCancelJobs mayEditChecklists seesCustomers seesDevices seesJobs seesPrices seesPurchases seesStock takesPayments usesQuotes',
  ],
  [
    'muhasebe',
    'accountsStock paysStaff seesCosts seesCustomers seesJobs seesPrices seesPurchases seesStock takesPayments usesCashDesk usesQuotes',
  ],
])('the duty "%s" gives: %s', (duties, rights) => {
  expect(held(computeUserRights(member(duties), firm)).join(' ')).toBe(rights);
});

test('rights that hang on more than a duty', () => {
  const open = { ...firm, mudurAlisGorur: true };
  expect(computeUserRights(member('mudur'), open).seesCosts).toBe(true);
  expect(computeUserRights(member('depo'), open).seesCosts).toBe(false);
  expect(computeUserRights(member('satis', 'giver'), firm).givesAppointments).toBe(true);
  expect(computeUserRights(member('satis ofis', 'giver'), firm).givesAppointments).toBe(false);
  expect(computeUserRights(member('satis ofis'), firm).isSalesOnly).toBe(false);

  const owner = computeUserRights(firm, firm);
  expect(Object.entries(owner).flatMap(([right, yes]) => (yes ? [] : [right]))).toEqual([
    'givesAppointments',
    'isSalesOnly',
    'isTechnician',
  ]);
  const helper = computeUserRights(member(''), alone);
  expect(helper).toMatchObject({
    isOwner: false,
    usesCashDesk: false,
    canSell: true,
    mayEditChecklists: true,
  });
});

test('single questions about people', () => {
  expect(isTeamModeManager(member('patron'), firm)).toBe(true);
  expect(isTeamModeManager(member('mudur'), firm)).toBe(false);
  expect(mayPayStaffMember(member('muhasebe', 'a'), 'x')).toBe(true);
  expect(mayPayStaffMember(member('muhasebe', 'a'), 'a')).toBe(false);
  expect(mayUseStockAndSales(member('ofis'), firm)).toBe(false);
  expect(mayUseStockAndSales(member('ofis depo'), firm)).toBe(true);
  expect(purchasingRights(member('depo'), firm)).toEqual({
    seesPurchases: true,
    isManager: false,
    seesAccounts: false,
    receivesGoods: true,
    seesCosts: false,
  });
  expect(canSeeAppointment(member('usta'), firm, { atananUid: 'other' })).toBe(false);
  expect(canSeeAppointment(member('usta'), firm, { atananUid: null })).toBe(true);
  expect(departmentsText(['usta', 'depo'])).toBe('Teknik servis · Depo');
  expect(authorLabel(firm, firm)).toBe('Patron');
  expect(authorLabel(alone, { ...alone, firmaAdi: 'Ege' })).toBe('Ege');
});

test('who has left is no longer there, though the team keeps him', () => {
  const team = readUserProfile('b', {
    ekip: { here: { departmanlar: ['usta'] }, left: { departmanlar: ['usta', 'depo'], durdu: true } },
  });
  expect(['b', 'here', 'left', 'stranger', ''].filter((uid) => worksHere(team, uid))).toEqual(['b', 'here']);
  expect([...staffDepartmentKeys(team)]).toEqual(['usta']);
  expect(workingTechnicians(team).map(({ uid }) => uid)).toEqual(['here']);
});
