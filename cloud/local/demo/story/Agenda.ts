import { addDays, atTime } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { type Technician, technicians } from '#cloud/local/demo/story/people';

const minute = 60_000;
/** On the road between two customers. */
const travel = 30;

export interface Slot {
  zaman: Date;
  sure: number;
  technician: Technician;
}

/** Who is free when: nobody is at two customers at once. */
export class Agenda {
  readonly #busyUntil = new Map<string, Date>();

  constructor(private readonly firm: Firm) {}

  /** The first free time from a day on. Whoever has least to do that day goes. */
  take(from: Date, minutes: number): Slot {
    // Long work begins in the morning; for the rest people choose an hour.
    const hour = minutes > 150 ? 9 : this.firm.chance.one([9, 10, 11, 13, 14, 15]);
    for (let day = from; ; day = addDays(day, 1)) {
      if (!this.firm.isOpen(day)) continue;
      const evening = atTime(day, 18, 30);
      const [free] = technicians
        .map((technician) => {
          const key = `${technician} ${formatDate(day, 'yMMdd')}`;
          const earliest = Math.max(
            atTime(day, hour).getTime(),
            this.#busyUntil.get(key)?.getTime() ?? 0,
            // Whoever calls at noon isn't visited in the morning.
            Math.ceil((this.firm.now.getTime() + 60 * minute) / (30 * minute)) * 30 * minute,
          );
          return { key, technician, zaman: new Date(earliest) };
        })
        .filter(({ zaman }) => zaman.getTime() + minutes * minute <= evening.getTime())
        .sort((a, b) => a.zaman.getTime() - b.zaman.getTime());
      if (!free) continue;
      const { key, technician, zaman } = free;
      this.#busyUntil.set(key, new Date(zaman.getTime() + (minutes + travel) * minute));
      return { zaman, sure: minutes, technician };
    }
  }
}
