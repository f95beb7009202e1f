import { contractSellerName } from '#/model/contractText';
import { callable } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';
import { readOwnQuote } from '#cloud/functions/quotes/readOwnQuote';
import { Refusal } from '#cloud/functions/refusal';

const longestImage = 120_000;

/** The customer has signed through his link; text and signature stay as he saw them. */
export const firmSignature = callable({
  name: 'sozlesmeFirmaImzasi',
  seconds: 30,
  arguments: { teklifId: given.id, imza: given.textUpTo(1_000_000) },
  may: ({ rights }) => rights.canSell,
  async run({ args: { teklifId, imza }, caller, cloud }, read) {
    const { sozlesme } = await readOwnQuote(teklifId, caller, read);
    if (sozlesme?.kaynak !== 'link') throw new Refusal('failed-precondition', 'İmzalanacak sözleşme yok.');
    if (sozlesme.satisciImza === imza && imza !== '') return {};
    if (sozlesme.satisciImza) {
      throw new Refusal('failed-precondition', 'Bu sözleşme firma adına zaten imzalanmış.');
    }
    if (imza.length > longestImage || !/^iVBORw0KGgo[\w+/]*={0,2}$/.test(imza)) {
      throw new Refusal('invalid-argument', 'İmza okunamadı; yeniden at.');
    }
    const signed = {
      'sozlesme.satisciImza': imza,
      'sozlesme.satisciAd': contractSellerName(caller.person, caller.business),
      'sozlesme.satisciTarih': cloud.now,
    };
    return { writes: [{ path: `${caller.root}/teklifler/${teklifId}`, update: signed }] };
  },
});
