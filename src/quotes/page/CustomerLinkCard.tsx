import { IconAction } from '#/kit/controls/IconAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { SignatureThumbnail } from '#/kit/signature/SignatureThumbnail';
import type { CustomerLinkRecord } from '#/model/customerLink';
import type { QuoteRecord } from '#/model/quote';
import { copyToClipboard } from '#/platform/clipboard';
import { openOutside } from '#/platform/links';
import { customerLinkState } from '#/quotes/page/customerLinkState';
import { ToneBox } from '#/quotes/page/ToneBox';
import { buildPublicQuoteLink, quotePreviewLink } from '#/quotes/send/customerQuoteLink';
import IconVerified from '~icons/ic/outline-verified';
import IconEye from '~icons/ic/outline-visibility';
import IconBlock from '~icons/ic/round-block';
import IconCopy from '~icons/ic/round-content-copy';
import IconLink from '~icons/ic/round-link';
import IconOpen from '~icons/ic/round-open-in-new';
import IconCallback from '~icons/ic/round-phone-callback';

const icons = {
  verified: IconVerified,
  callback: IconCallback,
  block: IconBlock,
  link: IconLink,
  eye: IconEye,
};

interface CustomerLinkCardProps {
  quote: QuoteRecord;
  link: CustomerLinkRecord | null | undefined;
}

/** What the customer did with the page on which he answers. */
export function CustomerLinkCard({ quote, link }: CustomerLinkCardProps) {
  if (!link?.anahtar) return null;
  const signature = quote.musteriOnay;
  const { text, tone, icon } = customerLinkState(link, quote);
  const address = buildPublicQuoteLink(link.anahtar);
  const isValid = quote.durum !== 'iptal' && quote.durum !== 'revize';

  async function openQuotePreview() {
    if (!(await openOutside(quotePreviewLink(address)))) showSnackMessage('Sayfa açılamadı.');
  }
  async function copyCustomerLink() {
    if (!(await copyToClipboard(address))) return showSnackMessage('Bağlantı kopyalanamadı.');
    showSnackMessage(
      'Müşteri bağlantısı kopyalandı. Kendin bakmak için önizlemeyi kullan; açılış müşteri açtı sayılmaz.',
    );
  }

  return (
    <ToneBox
      tone={tone}
      icon={icons[icon]}
      text={text}
      actions={
        isValid && (
          <>
            <IconAction
              label="Müşterinin göreceği sayfa (önizleme)"
              icon={IconOpen}
              onClick={openQuotePreview}
            />
            <IconAction label="Bağlantıyı kopyala" icon={IconCopy} onClick={copyCustomerLink} />
          </>
        )
      }
    >
      {signature?.imza && <SignatureThumbnail image={signature.imza} />}
    </ToneBox>
  );
}
