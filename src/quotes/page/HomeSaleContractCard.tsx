import Button from '@mui/material/Button';
import { useBusiness, useCurrentUser } from '#/account/appState';
import { useNow } from '#/kit/useNow';
import type { CustomerRecord } from '#/model/customer';
import type { QuoteRecord } from '#/model/quote';
import { hasValidOffPremisesPermit } from '#/model/quoteApproval';
import { openOffPremisesContractPreview } from '#/quotes/offPremises/openOffPremisesContractPreview';
import { homeSaleText } from '#/quotes/page/homeSaleText';
import { ToneBox } from '#/quotes/page/ToneBox';
import IconHome from '~icons/ic/outline-home';
import IconPrint from '~icons/ic/outline-print';

interface HomeSaleContractCardProps {
  quote: QuoteRecord;
  customer: CustomerRecord | undefined;
}

export function HomeSaleContractCard({ quote, customer }: HomeSaleContractCardProps) {
  const business = useBusiness();
  const person = useCurrentUser();
  const now = useNow();

  return (
    <ToneBox tone="uyari" icon={IconHome} text={homeSaleText(quote, now)}>
      {!hasValidOffPremisesPermit(business, now) && (
        <b>Ticaret İl Müdürlüğü yetki belgesi İşletme belgelerinde kayıtlı değil.</b>
      )}
      <Button
        size="small"
        color="inherit"
        startIcon={<IconPrint />}
        style={{ justifySelf: 'end' }}
        onClick={() => openOffPremisesContractPreview({ quote, business, person, customer })}
      >
        Sözleşmeyi yazdır
      </Button>
    </ToneBox>
  );
}
