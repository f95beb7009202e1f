import { OptionRow } from '#/kit/controls/OptionRow';
import { hasValidOffPremisesPermit } from '#/model/quoteApproval';
import type { QuoteEditor } from '#/quotes/editor/useQuoteEditor';
import styles from './sections.module.css';

/** Goods sold at a consumer's home can be given back for two weeks, and the seller needs a permit. */
export function OffPremisesSwitch({ editor: { form, change, edit } }: { editor: QuoteEditor }) {
  return (
    <section className={styles.section}>
      <OptionRow
        kind="switch"
        label="Müşterinin evinde yeni cihaz satışı"
        detail="Onarım, bakım ya da montaj değil, yeni mal satışıysa aç. Tüketicinin 14 gün cayma hakkı olur; bu sürede ödeme alınamaz, sözleşmeyi müşteri el yazısıyla tamamlar."
        on={form.isyeriDisi}
        onChanged={(isyeriDisi) => change({ isyeriDisi })}
      />
      {form.isyeriDisi && !hasValidOffPremisesPermit(edit.business, new Date()) && (
        <p className={styles.warning}>
          İş yeri dışında satış için Ticaret İl Müdürlüğü yetki belgesi gerekir; İşletme belgelerinde kayıtlı
          değil.
        </p>
      )}
    </section>
  );
}
