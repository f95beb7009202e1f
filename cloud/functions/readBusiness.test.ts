import { expect, test } from 'vitest';
import { readBusiness } from '#cloud/functions/readBusiness';
import { Reader } from '#cloud/functions/reader';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test.each([
  ['from the business document', false, 700],
  ['from their own once they have moved', true, 300],
])('settings are read %s', async (_, gizliTasindi, limit) => {
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { gizliTasindi, onayEsigi: 700 },
      documents: { 'gizli/teklif': { onayEsigi: 300 } },
    }),
  );
  const current = cloud.cloudAt(new Date());
  const business = await current.database.runTransaction((transaction) =>
    readBusiness('patron', new Reader(current, transaction)),
  );
  expect(business).toMatchObject({ onayEsigi: limit, mudurIndirimSiniri: 10 });
});
