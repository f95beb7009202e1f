import { askAboutSaved } from '#/data/askAboutSaved';
import { within } from '#/data/cloudFailure';
import { callFunction } from '#/data/cloudFunctions';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import type { CollectionName } from '#/model/collections';
import { whole } from '#/model/record';
import { removedCustomersFromResult } from '#/model/removedCustomer';

const wholeNumber = (value: unknown) => whole.read(value, new Date(0), {});

/** The document that gets the number; the server writes it in when it can. */
export interface Numbered {
  collection: CollectionName;
  id: string;
}

/**
 * The next number of the whole team. Undefined when the server can't be asked: the document then waits for its
 * number.
 */
export async function requestDocumentNumber(
  repository: DataRepository,
  kind: 'form' | 'teklif' | 'teslim',
  document?: Numbered,
): Promise<number | undefined> {
  try {
    const request = { tur: kind, ...(document && { kol: document.collection, id: document.id }) };
    const answer = await within(9, askAboutSaved('belgeNumarasi', request, { seconds: 8 }));
    const number = wholeNumber(answer.no);
    if (number < 1) return undefined;
    if (answer.yazildi !== true && document) {
      const key = ['randevular', 'isler'].includes(document.collection) ? 'formNo' : 'no';
      const path = repository.path(document.collection, document.id);
      trackPendingWrite([{ path, update: { [key]: number } }], 'Belge numarası');
    }
    return number;
  } catch (error) {
    console.error('Belge numarası alınamadı: ', error);
    return undefined;
  }
}

/** Tells the office about photos of finished work; gives how many were new. */
export async function registerProofPhotos(appointmentId: string, paths: readonly string[]): Promise<number> {
  const yollar = [...new Set(paths)].filter((path) => path !== '');
  if (!appointmentId || yollar.length === 0) return 0;
  const { eklenen } = await callFunction('kanitFotolari', {
    randevuId: appointmentId,
    yollar,
  });
  return wholeNumber(eklenen);
}

/** A quote on the server, or the lines of one that isn't saved yet. */
type PricedWork = { quoteId: string } | { lines: readonly { stokId: string | null; miktar: number }[] };

/** `limit` is the percentage that "marj" falls short of. */
export interface QuoteMargin {
  verdict: string;
  limit: number;
}

/** For approvers who may not see costs: "zarar" below cost, "marj" with too little profit, else "yok". */
export async function checkQuoteMarginRemote(amount: number, work: PricedWork): Promise<QuoteMargin> {
  const what =
    'quoteId' in work
      ? { teklifId: work.quoteId }
      : {
          kalemler: work.lines
            .filter((line) => line.stokId)
            .map(({ stokId, miktar }) => ({ stokId, miktar })),
        };
  const { durum, sinir } = await callFunction('teklifMarji', { ...what, tutar: amount });
  return { verdict: typeof durum === 'string' ? durum : '', limit: wholeNumber(sinir) };
}

export const fetchCustomersWithDeletedCards = async (businessId: string) =>
  removedCustomersFromResult(
    await callFunction('kartiSilinenMusteriler', { uid: businessId }, { seconds: 120 }),
  );
