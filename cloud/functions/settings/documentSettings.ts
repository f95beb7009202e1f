import { callable } from '#cloud/functions/callable';
import { isOwner } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { Refusal, refusals } from '#cloud/functions/refusal';

/** What stands on every document of the business. An empty text clears; keys that aren't sent stay. */
export const documentSettings = callable({
  name: 'belgeAyarlariKaydet',
  seconds: 20,
  arguments: {
    fiyatKdv: given.optional(given.text),
    vergiNo: given.optional(given.text),
    vergiDairesi: given.optional(given.textUpTo(60)),
    firmaEposta: given.optional(given.text),
  },
  may: isOwner,
  async run({ args, caller }) {
    const { fiyatKdv = '', vergiNo = '', firmaEposta = '' } = args;
    if (!['', 'dahil', 'haric'].includes(fiyatKdv)) throw refused('KDV seçimi geçersiz.', 'fiyatKdv');
    if (!/^(\d{10,11})?$/.test(vergiNo)) {
      throw refused('Vergi numarası 10, T.C. kimlik numarası 11 hane olmalı.', 'vergiNo');
    }
    if (firmaEposta && !isEmailAddress(firmaEposta)) throw refused(wrongEmail, 'firmaEposta');

    const update = Object.fromEntries(Object.entries(args).filter(([, value]) => value !== undefined));
    if (Object.keys(update).length === 0) throw refusals.badRequest();
    return { writes: [{ path: caller.root, update }] };
  },
});

export const setupEmail = callable({
  name: 'kurulumEpostasi',
  seconds: 60,
  arguments: { eposta: given.text },
  may: isOwner,
  async run({ args, caller }) {
    const firmaEposta = args.eposta.trim().toLowerCase();
    if (!isEmailAddress(firmaEposta)) throw refused(wrongEmail, 'eposta');
    return { writes: [{ path: caller.root, update: { firmaEposta } }] };
  },
});

const wrongEmail = 'E-posta adresi geçersiz.';
const isEmailAddress = (text: string) => text.length <= 100 && /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);
const refused = (message: string, field: string) => new Refusal('invalid-argument', message, field);
