import { leastQuantity } from '#/model/materialLine';

interface Stock {
  /** In the depot and all vehicles, before the receipt. */
  quantity: number;
  /** Unrounded; 0 when nothing was ever bought. */
  average: number;
}

/** What one piece costs on average once more has come in. Goods without a price change nothing. */
export function averageAfterReceipt(
  { quantity, average }: Stock,
  received: { quantity: number; price: number },
): number {
  if (received.price < 1) return average;
  const there = Math.max(quantity, 0);
  if (there <= leastQuantity || average < 1) return received.price;
  return (there * average + received.quantity * received.price) / (there + received.quantity);
}

/** The reverse. Where nothing is left there is nothing to work it out from: the next receipt tells the price. */
export function averageWithoutReceipt(
  { quantity, average }: Stock,
  received: { quantity: number; price: number },
): number {
  const left = quantity - received.quantity;
  if (received.price < 1 || left <= leastQuantity) return average;
  return Math.max((quantity * average - received.quantity * received.price) / left, 0);
}

/** Decimals add up: 0.1 and 0.2 make 0.3. */
export const exactQuantity = (quantity: number) => Math.round(quantity * 1e6) / 1e6 + 0;
