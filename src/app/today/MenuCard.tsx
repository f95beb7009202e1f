import { useBusiness, useCurrentUser } from '#/account/appState';
import { BusinessMenuSectionCard } from '#/app/businessMenu/BusinessMenuSectionCard';
import { openBusinessMenuEntry } from '#/app/businessMenu/openBusinessMenuEntry';
import { officeNavigation } from '#/app/officeNavigation';

/** For those whose work has no hours, such as accounting: a phone's bottom bar has room for few of their pages. */
export function MenuCard() {
  const others = officeNavigation(useCurrentUser(), useBusiness()).filter((entry) => !entry.inBottomBar);
  return (
    <BusinessMenuSectionCard
      entries={others.map(({ key, label, icon }) => ({ key, title: label, icon }))}
      onTap={openBusinessMenuEntry}
    />
  );
}
