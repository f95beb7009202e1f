import { callFunction } from '#/data/cloudFunctions';
import { truth, whole } from '#/model/record';

/** The cancelled job or sale that money was taken for. */
export type Refunded = { isId: string } | { teklifId: string };

interface RefundRequest {
  record: Refunded;
  amount: number;
  reason: string;
  /** A repeated try sends it again: money is given back once. */
  requestId: string;
}

export async function callRefundMoney({ record, amount, reason, requestId }: RefundRequest) {
  const answer = await callFunction(
    'parayiIadeEt',
    { ...record, tutar: amount, sebep: reason.trim() },
    { seconds: 30, requestId },
  );
  const now = new Date();
  return {
    refunded: whole.read(answer.iadeEdilen, now, answer),
    left: whole.read(answer.kalan, now, answer),
    /** The cash desk has an expense for it. */
    leftDesk: truth.read(answer.kasaya, now, answer),
  };
}
