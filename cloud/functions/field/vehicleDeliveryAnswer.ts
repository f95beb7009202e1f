import { materialLines } from '#/model/materialLine';
import { materialRequest } from '#/model/materialRequest';
import { awaitsTechnicianConfirmation } from '#/model/materialRequestState';
import { deliveryConfirmedFields, deliveryCorrectionFields } from '#/model/materialRequestSteps';
import { isTeamVehicleKey, teamVehicle, vehicleDepotId, vehicleOfMember } from '#/model/teamVehicle';
import { callable } from '#cloud/functions/callable';
import { type Argument, given } from '#cloud/functions/given';
import { Refusal, refusals } from '#cloud/functions/refusal';

const givenLines: Argument<ReturnType<typeof materialLines.read>> = {
  take(sent) {
    if (!Array.isArray(sent) || sent.length > 500) throw refusals.badRequest();
    return materialLines.read(sent, new Date(0), {});
  },
};

/** Material for a team's vehicle may be counted by whoever of the team is there. */
export const vehicleDeliveryAnswer = callable({
  name: 'aracTeslimOnayi',
  seconds: 60,
  arguments: {
    talepId: given.id,
    karar: given.oneOf(['onayla', 'duzeltme']),
    duzeltme: given.optional(givenLines),
    not: given.optional(given.text),
  },
  may: () => true,
  async run({ args: { talepId, karar, duzeltme = [], not = '' }, caller: { root, uid }, cloud }, read) {
    const path = `${root}/malzemeTalepleri/${talepId}`;
    const request = await read.record(materialRequest, path);
    if (!request) throw refusals.notFound();
    const vehicles = await read.records(teamVehicle, `${root}/ekipAraclari`);
    const vehicle = isTeamVehicleKey(request.tasiyici)
      ? vehicles.find((one) => vehicleDepotId(one.id) === request.tasiyici)
      : vehicleOfMember(vehicles, request.ustaUid);
    if (!vehicle?.uyeler.includes(uid)) throw refusals.noRight();

    const answered = karar === 'onayla' ? 'onaylandi' : 'duzeltme';
    if (request.durum === 'teslim' && request.ustaOnay === answered) return {};
    if (!awaitsTechnicianConfirmation(request)) {
      throw new Refusal('failed-precondition', 'Bu teslim daha önce yanıtlanmış.');
    }
    const update =
      karar === 'onayla'
        ? deliveryConfirmedFields(cloud.now)
        : deliveryCorrectionFields(duzeltme, not, cloud.now);
    return { writes: [{ path, update }] };
  },
});
