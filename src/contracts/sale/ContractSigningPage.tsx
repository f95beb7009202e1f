import Button from '@mui/material/Button';
import { useRef, useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { SoldLines } from '#/contracts/sale/SoldLines';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import { useBusy } from '#/kit/controls/useBusy';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { SignaturePad } from '#/kit/signature/SignaturePad';
import type { Strokes } from '#/kit/signature/strokes';
import { strokesToPng } from '#/kit/signature/strokesToPng';
import { useNow } from '#/kit/useNow';
import { Problem } from '#/kit/views/Problem';
import { contractSellerName, fillContractTemplate } from '#/model/contractText';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { type QuoteSignatureRecord, quoteSignature } from '#/model/quoteSignature';
import { toBase64 } from '#/platform/base64';
import { sendSalesContract, signedButNotSent } from '#/quotes/salesContract/sendSalesContract';
import IconDraw from '~icons/ic/outline-draw';
import styles from './ContractSigningPage.module.css';

const saleHasMoved = 'satış bu arada iptal edilmiş, yenilenmiş ya da sözleşmesi imzalanmış';

/** Customer and salesperson sit together: both read the contract and sign it on the phone. */
export function ContractSigningPage({ quote }: { quote: QuoteRecord }) {
  const session = useAppState();
  const { repository } = session;
  const business = useBusiness();
  const seller = contractSellerName(useCurrentUser(), business);
  const text = fillContractTemplate(business, quote, seller, useNow());
  const { close, isOpen } = usePage();
  const [customerStrokes, setCustomerStrokes] = useState<Strokes>([]);
  const [sellerStrokes, setSellerStrokes] = useState<Strokes>([]);
  const [problem, setProblem] = useState<string>();
  const [saving, runOnce] = useBusy();
  const isStored = useRef(false);

  const signing = (keep: (strokes: Strokes) => void) => (strokes: Strokes) => {
    keep(strokes);
    setProblem(undefined);
  };

  async function signContractInPerson() {
    if (customerStrokes.length === 0 || sellerStrokes.length === 0) {
      return setProblem('Müşteri ve satışçı imzalasın.');
    }
    setProblem(undefined);
    const [customerPng, sellerPng] = await Promise.all([
      strokesToPng(customerStrokes),
      strokesToPng(sellerStrokes),
    ]);
    const latest = await quoteAsOfNow(repository, quote.id);
    if (!isOpen()) return;
    if (!customerPng || !sellerPng) return setProblem('İmza okunamadı; temizleyip yeniden imzalayın.');
    // The customer may have signed through his link meanwhile; what he signed there stays.
    if (latest?.sozlesme) return setProblem('Bu sözleşme zaten imzalanmış; teklif ekranından aç.');
    if (latest?.durum !== quote.durum || quoteNetTotal(latest) !== quoteNetTotal(quote)) {
      return setProblem('Satış bu arada değişti ya da iptal edildi; sözleşme imzalanmadı. Son hâline bak.');
    }

    const record: QuoteSignatureRecord = {
      metin: text,
      musteriImza: toBase64(customerPng),
      satisciImza: toBase64(sellerPng),
      musteriAd: quote.musteriAd,
      satisciAd: seller,
      tarih: new Date(),
      kaynak: '',
      satisciTarih: null,
    };
    const update = { sozlesme: quoteSignature.write(record) };
    trackPendingWrite([{ path: repository.path('teklifler', quote.id), update }], 'Sözleşme', saleHasMoved);
    isStored.current = true;
    showSnackMessage('Sözleşme imzalandı; PDF hazırlanıyor…');
    await sendSalesContract(session, { quote, record, isWanted: isOpen, failure: signedButNotSent });
    if (isOpen()) close();
  }

  return (
    <UnsavedChangesGuard
      isDirty={() => !isStored.current && customerStrokes.length + sellerStrokes.length > 0}
    >
      <TopBar title="Satış sözleşmesi" />
      <PageWidthBox>
        <PageColumn gap={16}>
          <p className={styles.contract}>{text}</p>
          <section>
            <SectionHeading title="Sözleşme konusu" />
            <SoldLines quote={quote} />
          </section>
          <SigningBlock
            caption={`Müşteri imzası · ${quote.musteriAd}`}
            strokes={customerStrokes}
            onChange={signing(setCustomerStrokes)}
          />
          <SigningBlock
            caption={`Satışçı imzası · ${seller}`}
            strokes={sellerStrokes}
            onChange={signing(setSellerStrokes)}
          />
          <Problem>{problem}</Problem>
          <Button
            variant="contained"
            size="large"
            startIcon={<IconDraw />}
            disabled={saving}
            onClick={() => runOnce(signContractInPerson)}
          >
            {saving ? 'Kaydediliyor…' : 'İmzala, kaydet ve gönder'}
          </Button>
        </PageColumn>
      </PageWidthBox>
    </UnsavedChangesGuard>
  );
}

interface SigningBlockProps {
  caption: string;
  strokes: Strokes;
  onChange: (strokes: Strokes) => void;
}

const SigningBlock = ({ caption, strokes, onChange }: SigningBlockProps) => (
  <section>
    <div className={styles.caption}>
      <b>{caption}</b>
      <Button disabled={strokes.length === 0} onClick={() => onChange([])}>
        Temizle
      </Button>
    </div>
    <div className={styles.pad}>
      <SignaturePad strokes={strokes} onChange={onChange} hint="Buraya imza atın" />
    </div>
  </section>
);
