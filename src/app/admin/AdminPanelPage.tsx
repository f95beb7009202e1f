/*
 * Draws the administrator's home: a shell with the menu, and beside it the screen of the chosen
 * section. The choice is kept here as a key, and adminNavigation translates it for the current
 * layout on each render. Meeting reminders run as long as the panel is mounted, and a pending
 * target left by one of them switches to the meetings.
 */
import { useEffect, useState } from 'react';
import { signOut } from '#/account/signOut';
import { adminNavigation, signOutEntry } from '#/app/admin/adminSections';
import { startMeetingReminders } from '#/app/admin/startMeetingReminders';
import { AppShell } from '#/app/shell/AppShell';
import { BusinessBrandBlock } from '#/app/shell/BusinessBrandBlock';
import { EntryScreens } from '#/app/shell/EntryScreens';
import { backToHome } from '#/kit/pages/pageStack';
import { pendingHomeTarget } from '#/kit/pages/pendingHomeTarget';
import { useIsWideLayout } from '#/kit/useIsWideLayout';

/** The home of those who run Ortafel: all accounts, whom to win next, the shared professions. */
export function AdminPanelPage() {
  const [chosen, setChosen] = useState('kullanicilar');
  const { screens, entries, shown, marked } = adminNavigation(chosen, useIsWideLayout());
  // The function returned by startMeetingReminders serves as the effect's cleanup, so unmounting
  // the panel ends the reminders.
  useEffect(startMeetingReminders, []);

  useEffect(() => {
    // Empties the store before acting, so a target is followed once and not again on the next
    // mount.
    function takeTarget() {
      const target = pendingHomeTarget.get();
      if (target === undefined) return;
      pendingHomeTarget.set(undefined);
      // Only reminders of meetings lead here.
      if (target !== 'yonetim') return;
      // Goes back to the home first, as the chosen section would otherwise change behind the
      // screens lying on top.
      backToHome();
      setChosen('gorusmeler');
    }
    // A target may have been set before this panel was mounted; listening alone would miss it.
    takeTarget();
    return pendingHomeTarget.listen(takeTarget);
  }, []);

  return (
    <AppShell
      entries={entries}
      selected={marked}
      onSelect={(key) => (key === signOutEntry.key ? void signOut() : setChosen(key))}
      header={<BusinessBrandBlock name="Ortafel" logo={null} subtitle="Yönetim paneli" />}
    >
      <EntryScreens screens={screens} selected={shown} />
    </AppShell>
  );
}
