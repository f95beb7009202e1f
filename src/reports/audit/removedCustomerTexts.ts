/*
 * Sums up a customer without a card in one line: phone, documents by kind and last date, leaving
 * out what is blank.
 */
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { toLowerCaseTr } from '#/kit/text/turkish';
import type { RemovedCustomerGroup } from '#/model/removedCustomer';

/** "3 belge: 2 teklif, 1 tahsilat" */
function deletedCardDocumentCountText({ belgeler }: RemovedCustomerGroup): string {
  const counts = new Map<string, number>();
  // A Map keeps the order of first insertion, so kinds appear as first met: Teklif, Tahsilat,
  // Teklif gives "2 teklif, 1 tahsilat".
  for (const { tur } of belgeler) counts.set(tur, (counts.get(tur) ?? 0) + 1);
  const kinds = [...counts].map(([kind, count]) => `${count} ${toLowerCaseTr(kind)}`).join(', ');
  return `${belgeler.length} belge${kinds && `: ${kinds}`}`;
}

export const removedCustomerDetail = (group: RemovedCustomerGroup) =>
  joinNonBlankWithDot([
    group.tel,
    deletedCardDocumentCountText(group),
    group.sonTarih ? `son: ${formatDateDdMmYyyy(group.sonTarih)}` : '',
  ]);
