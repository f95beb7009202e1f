import type { WholeList } from '#/data/watchWholeList';
import { formatLiraIfKnown } from '#/kit/text/money';
import type { SupplierMovement } from '#/model/supplierMovement';
import { useSupplierBalance } from '#/purchasing/wholesalers/useSupplierBalance';

interface SupplierBalanceLabelProps {
  /** Of all wholesalers, as they are loaded. */
  movements: WholeList<SupplierMovement>;
  /** Without one, what is owed to all of them. */
  supplierId?: string;
  prefix?: string;
}

export function SupplierBalanceLabel({ movements, supplierId, prefix = '' }: SupplierBalanceLabelProps) {
  const balance = useSupplierBalance(movements, supplierId);
  return <b>{prefix + formatLiraIfKnown(balance)}</b>;
}
