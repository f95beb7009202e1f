import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { BusinessMenuSectionCard } from '#/app/businessMenu/BusinessMenuSectionCard';
import { BusinessMenuShortcutGrid } from '#/app/businessMenu/BusinessMenuShortcutGrid';
import { buildBusinessMenuEntries } from '#/app/businessMenu/businessMenuEntries';
import { openBusinessMenuEntry } from '#/app/businessMenu/openBusinessMenuEntry';
import { businessMenuSubtitle, splitBusinessMenu } from '#/app/businessMenu/splitBusinessMenu';
import { useMoneyFigures } from '#/app/businessMenu/useMoneyFigures';
import { officeNavigation } from '#/app/officeNavigation';
import { HeldCashCard } from '#/cash/handover/HeldCashCard';
import { useLive } from '#/data/useLive';
import { PageScaffold } from '#/kit/frames/PageScaffold';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { daysBetween } from '#/kit/text/calendar';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import type { KeyFigure } from '#/kit/views/KeyFigureRow';
import { needsRestock } from '#/model/stockLevel';
import { businessDisplayName, isEmployeeUser, type UserRecord } from '#/model/user';
import styles from './BusinessMenuPage.module.css';

/** "İşletmem": everything that manages the business, under six headings. */
export function BusinessMenuPage() {
  const person = useCurrentUser();
  const business = useBusiness();
  const rights = useRights();
  const isWide = useIsWideLayout();
  const stock = useLive(useAppState().activeStockCards) ?? [];
  const entries = buildBusinessMenuEntries(person, business, stock.filter(needsRestock).length);
  const { tiles, groups } = splitBusinessMenu(entries, officeNavigation(person, business), isWide);
  const leadsTeam = business.isletme && !isEmployeeUser(person);
  const moneyFigures = useMoneyFigures(rights.usesCashDesk && !leadsTeam);

  return (
    <PageScaffold
      eyebrow={businessDisplayName(business)}
      title="İşletmem"
      subtitle={businessMenuSubtitle(entries)}
      keyFigures={leadsTeam ? teamFigures(business, new Date()) : moneyFigures}
    >
      <div className={styles.sections}>
        <HeldCashCard />
        {tiles.length > 0 && (
          <section>
            <SectionHeading title="Kenar menüde de var" />
            <BusinessMenuShortcutGrid entries={tiles} onTap={openBusinessMenuEntry} />
          </section>
        )}
        {groups.map((group) => (
          <section key={group.title}>
            <SectionHeading title={group.title} />
            <BusinessMenuSectionCard entries={group.entries} onTap={openBusinessMenuEntry} />
          </section>
        ))}
      </div>
    </PageScaffold>
  );
}

function teamFigures(business: UserRecord, now: Date): KeyFigure[] {
  const outdated = business.belgeOzeti.filter(({ bitis }) => bitis && daysBetween(bitis, now) < 0);
  return [
    { value: String(Object.keys(business.ekip).length), label: 'Çalışan' },
    { value: String(outdated.length), label: 'Süresi biten belge' },
  ];
}
