import { MaterialRequestCard } from '#/materials/depot/MaterialRequestCard';
import { ReceiptOrSaleRequestCard } from '#/materials/depot/ReceiptOrSaleRequestCard';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { isReceiptOrSaleRequest } from '#/model/materialRequestState';

/** Something that the depot has to do, with the button for it. */
export const OpenRequestCard = ({ request }: { request: MaterialRequestRecord }) =>
  isReceiptOrSaleRequest(request) ? (
    <ReceiptOrSaleRequestCard request={request} />
  ) : (
    <MaterialRequestCard request={request} />
  );
