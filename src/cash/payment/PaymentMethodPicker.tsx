import { useBusiness } from '#/account/appState';
import { WholesalerPosPicker } from '#/cash/payment/WholesalerPosPicker';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { type PaymentMethod, paymentMethods } from '#/model/collection';
import type { CustomerPayment } from '#/model/customerPayment';
import { isSalesRepresentative } from '#/model/user';

interface PaymentMethodPickerProps {
  method: PaymentMethod;
  wholesaler: CustomerPayment['wholesaler'];
  onChanged: (method: PaymentMethod, wholesaler: CustomerPayment['wholesaler']) => void;
}

/** How money came in. A wholesaler counts only while his terminal is chosen. */
export function PaymentMethodPicker({ method, wholesaler, onChanged }: PaymentMethodPickerProps) {
  const hasWholesalers = !isSalesRepresentative(useBusiness());
  return (
    <>
      <SingleChoice
        label="Nasıl alındı?"
        options={hasWholesalers ? paymentMethods : paymentMethods.filter((one) => one !== 'Toptancı POS')}
        value={method}
        onChosen={(next) => onChanged(next, next === 'Toptancı POS' ? wholesaler : undefined)}
      />
      {method === 'Toptancı POS' && (
        <WholesalerPosPicker selected={wholesaler} onChanged={(chosen) => onChanged(method, chosen)} />
      )}
    </>
  );
}
