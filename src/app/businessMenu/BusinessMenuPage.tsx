import { useBusiness, useCurrentUser } from '#/account/appState';
import { BusinessMenuSectionCard } from '#/app/businessMenu/BusinessMenuSectionCard';
import { BusinessMenuShortcutGrid } from '#/app/businessMenu/BusinessMenuShortcutGrid';
import { buildBusinessMenuEntries } from '#/app/businessMenu/businessMenuEntries';
import { openBusinessMenuEntry } from '#/app/businessMenu/openBusinessMenuEntry';
import { businessMenuSubtitle, splitBusinessMenu } from '#/app/businessMenu/splitBusinessMenu';
import { menuPages } from '#/app/menuPages';
import { officeNavigation } from '#/app/officeNavigation';
import { PageScaffold } from '#/kit/frames/PageScaffold';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { daysBetween } from '#/kit/text/calendar';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import type { KeyFigure } from '#/kit/views/KeyFigureRow';
import { isEmployeeUser, type UserRecord } from '#/model/user';

/** "İşletmem": everything that manages the business, under six headings. */
export function BusinessMenuPage() {
  const person = useCurrentUser();
  const business = useBusiness();
  const isWide = useIsWideLayout();
  const entries = buildBusinessMenuEntries(person, business, 0).filter(({ key }) => menuPages[key]);
  const { tiles, groups } = splitBusinessMenu(entries, officeNavigation(person, business), isWide);

  return (
    <PageScaffold
      eyebrow={business.firmaAdi || business.kullaniciAdi}
      title="İşletmem"
      subtitle={businessMenuSubtitle(entries)}
      keyFigures={business.isletme && !isEmployeeUser(person) ? teamFigures(business, new Date()) : []}
    >
      {tiles.length > 0 && (
        <>
          <SectionHeading title="Kenar menüde de var" />
          <BusinessMenuShortcutGrid entries={tiles} onTap={openBusinessMenuEntry} />
        </>
      )}
      {groups.map((group) => (
        <section key={group.title}>
          <SectionHeading title={group.title} />
          <BusinessMenuSectionCard entries={group.entries} onTap={openBusinessMenuEntry} />
        </section>
      ))}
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
