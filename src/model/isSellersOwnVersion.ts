import type { QuoteRecord } from '#/model/quote';
import { isOwnersLabel } from '#/model/rights';
import { businessDisplayName, type UserRecord } from '#/model/user';

/**
 * Whether a team's seller wrote the price himself. A new version stays with him, whoever makes it: nobody's signature
 * stands under what somebody else wrote.
 */
export function isSellersOwnVersion(
  { hazirlayanUid: uid, revizyon, yapan }: QuoteRecord,
  business: UserRecord,
): boolean {
  const maker = yapan.trim();
  if (revizyon === 0) return uid !== '';
  if (uid !== business.id) return business.ekip[uid]?.ad.trim() === maker;
  // The owner may have another name by now, but his mark is nobody else's. Before he had a team he wrote as his firm.
  return isOwnersLabel(maker) || maker === businessDisplayName(business).trim();
}
