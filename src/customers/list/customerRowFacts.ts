import type { CustomerFigures } from '#/customers/list/customerFigures';
import type { StatusTone } from '#/kit/statusTone';
import { isSameDay } from '#/kit/text/calendar';
import { formatDayMonth, formatTimeHm, shortDateNearNow } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { AppointmentRecord } from '#/model/appointment';
import { appointmentMark } from '#/model/appointmentMarks';
import type { CustomerRecord } from '#/model/customer';
import { isSalesRepresentative, type UserRecord } from '#/model/user';

interface CustomerFact {
  text: string;
  tone: StatusTone;
}

/** What is worth knowing before the customer's page is opened, the most urgent first. */
export function customerRowFacts(
  customer: CustomerRecord,
  figures: CustomerFigures,
  { now, business }: { now: Date; business: UserRecord },
): CustomerFact[] {
  const { id, sonIs, ad, arsiv } = customer;
  const isSalesRep = isSalesRepresentative(business);
  const facts: CustomerFact[] = [];
  const add = (isSo: unknown, text: () => string, tone: StatusTone) => {
    if (isSo) facts.push({ text: text(), tone });
  };
  const appointment = figures.nextAppointments.get(id);
  const quotes = figures.openQuotes.get(id) ?? 0;
  const balance = figures.balances.get(id) ?? 0;
  const devices = figures.devices.get(id) ?? 0;

  if (appointment) facts.push(nextAppointmentFact(appointment, now, business));
  add(isSalesRep && quotes > 0, () => `${quotes} açık teklif`, 'bilgi');
  add(balance > 0, () => `Kalan ${formatLira(balance)}`, 'uyari');
  if (!isSalesRep) {
    add(figures.maintenanceDue.has(id), () => 'Bakım geldi', 'uyari');
    add(devices > 0, () => `${devices} cihaz`, 'sonuk');
    add(sonIs, () => `Son iş ${shortDateNearNow(sonIs!, now)}`, 'sonuk');
  }
  add(!ad.trim(), () => 'Adı yok', 'sonuk');
  add(arsiv, () => 'Arşivde', 'sonuk');
  return facts;
}

function nextAppointmentFact(one: AppointmentRecord, now: Date, business: UserRecord): CustomerFact {
  if (isSameDay(one.zaman, now)) return { text: `Bugün ${formatTimeHm(one.zaman)}`, tone: 'bilgi' };
  const day = formatDayMonth(one.zaman);
  if (one.zaman < now) {
    return { text: `${day}: ${appointmentMark(one, { today: now, business }).text}`, tone: 'uyari' };
  }
  return { text: `${isSalesRepresentative(business) ? 'Görüşme' : 'Randevu'} ${day}`, tone: 'bilgi' };
}

/** "Kadıköy" of "Kadıköy, Moda Cad. 4" */
export const addressFirstPart = (address: string) => address.split(',', 1)[0]!.trim() || address.trim();
