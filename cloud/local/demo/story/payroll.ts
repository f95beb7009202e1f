import { addMonths, daysBetween, startOfMonth } from '#/kit/text/calendar';
import { monthKey } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { payProfile } from '#/model/payProfile';
import { type StaffMovementRecord, staffMovement, staffTransactionToMap } from '#/model/staffMovement';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { enterCash } from '#cloud/local/demo/story/money';
import { nameOf, technicians, type Uid } from '#cloud/local/demo/story/people';

/** Net, a month, as of today. "k_cay" has no sign-in. */
const salaries = {
  mudur: 64_000,
  muhendis: 58_000,
  satis: 32_000,
  ofis: 34_000,
  depo: 34_000,
  muhasebe: 44_000,
  usta1: 40_000,
  usta2: 38_000,
  usta3: 35_000,
  k_cay: 15_000,
};
type Employee = keyof typeof salaries;
const employees = Object.entries(salaries) as [Employee, number][];
const nameOfEmployee = (id: Employee) => (id === 'k_cay' ? 'Sultan Kurt' : nameOf(id));
export const commissionRate = 1.5;

export function writePayProfiles(firm: Firm): void {
  for (const [id, maas] of employees) {
    const isTechnician = id.startsWith('usta');
    const profile = payProfile.whole({
      ad: nameOfEmployee(id),
      maas,
      gun: 5,
      not: id === 'k_cay' ? 'Yarım gün, mutfak ve temizlik' : '',
      aktif: true,
      sekil: isTechnician ? 'maasIsBasi' : id === 'satis' ? 'maasPrim' : 'maasli',
      primOrani: 0,
      tarih: null,
    });
    firm.write(`maaslar/${id}`, profile);
  }
}

type Entry = Pick<StaffMovementRecord, 'tur' | 'tutar'> & Partial<StaffMovementRecord>;

export function enterStaffMovement(firm: Firm, person: Employee, entry: Entry): string {
  const earns = ['maas', 'satisPrimi', 'prim'].includes(entry.tur);
  const id = entry.id ?? firm.newId();
  const movement = {
    ...staffMovement.read(id, {}, firm.now),
    kisiUid: person,
    kisiAd: nameOfEmployee(person),
    etki: earns ? entry.tutar : -entry.tutar,
    donem: monthKey(firm.now),
    giren: nameOf('muhasebe'),
    girenUid: 'muhasebe',
    ...entry,
  };
  firm.write(`personelHareketleri/${id}`, staffTransactionToMap(movement));
  return id;
}

/** Money out of the desk, linked both ways. */
export function payEmployee(
  firm: Firm,
  person: Employee,
  tur: 'avans' | 'odeme',
  tutar: number,
  more: Partial<StaffMovementRecord> = {},
): void {
  if (tutar < 1) return;
  const id = firm.newId();
  const aciklama = `${tur === 'avans' ? 'Avans' : 'Ödeme'}: ${nameOfEmployee(person)}`;
  const from = { kaynak: 'personel', kaynakId: id };
  const kasaId = enterCash(firm, { tutar, kategori: 'Personel', aciklama, ...from });
  enterStaffMovement(firm, person, { id, tur, tutar, kasaId, yontem: 'Havale', ...more });
  firm.note({ olay: `personel.${tur}`, yazi: `${aciklama} · ${formatLira(tutar)}`, by: 'muhasebe' });
}

/** On the first working day the past month is written down, on the fifth it is paid. Twice a year there is a raise. */
export function closeMonth(firm: Firm): void {
  const past = addMonths(startOfMonth(firm.now), -1);
  const donem = monthKey(past);
  const owed = new Map<Employee, number>();
  for (const [person, today] of employees) {
    const raises = Math.floor(daysBetween(firm.today, past) / 183);
    const tutar = roundAwayFromZero((today * 1.15 ** -raises) / 100) * 100;
    enterStaffMovement(firm, person, { id: `maas_${person}_${donem}`, tur: 'maas', tutar, donem });
    owed.set(person, tutar);
  }
  const prim = commissionOf(firm, 'satis', past);
  if (prim > 0) {
    const id = `satisPrimi_satis_${donem}`;
    enterStaffMovement(firm, 'satis', { id, tur: 'satisPrimi', tutar: prim, donem });
    owed.set('satis', owed.get('satis')! + prim);
  }
  for (const technician of technicians) {
    owed.set(technician, owed.get(technician)! + (firm.earned.get(technician) ?? 0));
    firm.earned.set(technician, 0);
  }
  const [early] = firm.chance.happens(0.5) ? [firm.chance.one(technicians)] : [];
  if (early) {
    const advance = Math.round(firm.priced(8_000) / 500) * 500;
    payEmployee(firm, early, 'avans', advance);
    owed.set(early, owed.get(early)! - advance);
  }
  firm.diary.at(firm.workday(3, 16), () => {
    for (const [person, tutar] of owed) payEmployee(firm, person, 'odeme', tutar);
  });
}

/** What he quoted too low is taken off in the month in which it was found. */
function commissionOf(firm: Firm, seller: Uid, month: Date): number {
  const end = addMonths(month, 1);
  const isOfMonth = (day: unknown) => day instanceof Date && day >= month && day < end;
  let sold = 0;
  let lost = 0;
  for (const [path, one] of firm.books) {
    if (!path.startsWith('teklifler/') || one.hazirlayanUid !== seller || one.durum !== 'kabul') continue;
    if (isOfMonth(one.sonucTarihi)) sold += one.toplam as number;
    if (isOfMonth(one.farkTarihi)) lost += one.farkTutar as number;
  }
  return roundAwayFromZero((sold * commissionRate) / 100) - lost;
}
