import { loadRecentActivity } from '#/data/recentActivity';
import type { DataRepository } from '#/data/repository';
import { buildExceptionDigest, type ExceptionDigestSection } from '#/reports/exceptions/buildExceptionDigest';

/** What the owner may want to look at of the time since a day. Fails when any part of it can't be read. */
export async function exceptionDigest(
  repository: DataRepository,
  since: Date,
): Promise<ExceptionDigestSection[]> {
  const { businessId, business } = repository;
  try {
    const activity = await loadRecentActivity(repository, since);
    return buildExceptionDigest(activity, {
      since,
      ownerUid: businessId,
      largeExpense: business.cikisEsigi,
    });
  } catch (error) {
    console.error('İstisna özeti okunamadı: ', error);
    throw error;
  }
}
