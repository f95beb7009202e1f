import { addDays } from '#/kit/text/calendar';
import { nextMaintenanceDate } from '#/model/device';
import { type Customer, saveDevice } from '#cloud/local/demo/story/customers';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { maintenance, serve } from '#cloud/local/demo/story/service';

/** Each morning the office calls whose devices are due this week; companies, which have to plan, a week earlier. */
export function callForMaintenance(firm: Firm): void {
  for (const customer of firm.customers.filter((one) => !one.hasContract)) {
    const device = firstDue(firm, customer, customer.isletme ? 14 : 3);
    if (!device) continue;
    if (firm.chance.happens(0.85)) serve(firm, customer, device, maintenance(firm, customer, device));
    else {
      // "Call me again next month."
      device.bekletBitis = addDays(firm.now, 30);
      saveDevice(firm, device);
    }
  }
}

const firstDue = (firm: Firm, { devices }: Customer, daysAhead: number) =>
  devices.find((one) => {
    const next = nextMaintenanceDate(one);
    const isPutOff = one.bekletBitis !== null && one.bekletBitis > firm.now;
    return next && !isPutOff && next <= addDays(firm.now, daysAhead);
  });
