import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import type { QuoteSignatureRecord } from '#/model/quoteSignature';

/** What the customer has read and signed. */
export const showSignedContractText = ({ metin }: QuoteSignatureRecord): Promise<unknown> =>
  openDialog(SignedContractText, { text: metin });

const SignedContractText = ({ text }: { text: string }) => (
  <SheetFrame title="Satış sözleşmesi">
    <div style={{ userSelect: 'text', whiteSpace: 'pre-line' }}>{text}</div>
  </SheetFrame>
);
