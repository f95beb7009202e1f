import { CustomerSignature, type CustomerSignatureResult } from '#/contracts/signature/CustomerSignature';
import { usePage } from '#/kit/pages/usePage';

export interface ServiceFormSignatureProps {
  signerName: string;
  /** What was done, in a line; may be empty. */
  summary: string;
}

/** Stores nothing: whoever opened the page keeps the signature with the finished job. */
export function ServiceFormSignaturePage({ signerName, summary }: ServiceFormSignatureProps) {
  const { close } = usePage<CustomerSignatureResult>();
  return (
    <CustomerSignature
      summary={summary}
      note="Müşteri işin yapıldığını imzasıyla onaylar; imza servis formunda görünür."
      initialName={signerName}
      saveLabel="İmzayı al"
      onSigned={close}
    />
  );
}
