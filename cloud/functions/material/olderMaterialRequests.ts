import { setImmediate } from 'node:timers/promises';
import { appointment } from '#/model/appointment';
import { materialRequest } from '#/model/materialRequest';
import { type Daily, forEachBusiness } from '#cloud/functions/daily';
import { requestOfVisit } from '#cloud/functions/material/requestOfVisit';
import { inTransaction } from '#cloud/functions/outcome';

/** What the depot still has for jobs that were finished before the server told it so, or in such a backup. */
export const olderMaterialRequests: Daily = {
  name: 'eskiTalepler',
  at: '04:40',
  bringsUpToDate: true,
  async run(cloud) {
    await forEachBusiness(cloud, async (root) => {
      const requests = cloud.database.collection(`${root}/malzemeTalepleri`);
      const open = await requests.where('durum', 'in', ['bekliyor', 'hazir']).get();
      for (const { ref } of open.docs) {
        await inTransaction(cloud, async (read) => {
          const request = await read.record(materialRequest, ref.path);
          if (!request?.randevuId) return {};
          const visit = await read.record(appointment, `${root}/randevular/${request.randevuId}`);
          return visit ? { writes: requestOfVisit(request, visit, root) } : {};
        });
        // After years there may be thousands, and much follows from each: others are served in between.
        await setImmediate();
      }
    });
  },
};
