import { useBusiness, useCurrentUser } from '#/account/appState';
import { PageScaffold } from '#/kit/frames/PageScaffold';
import { formatDayMonth } from '#/kit/text/dates';
import { useNow } from '#/kit/useNow';
import { currentActorName } from '#/model/rights';
import { businessDisplayName, isEmployeeUser } from '#/model/user';
import { SettingsCards } from '#/settings/SettingsCards';

export function SettingsPage() {
  const person = useCurrentUser();
  const business = useBusiness();
  const today = formatDayMonth(useNow());
  return (
    <PageScaffold
      eyebrow={`${businessDisplayName(business)} · ${today}`}
      title="Ayarlar"
      subtitle={
        isEmployeeUser(person)
          ? `${currentActorName(person, business)} · ekip hesabı`
          : `Firma bilgileri, belgeler${business.isletme ? ', ekip' : ''} ve hesabın`
      }
    >
      <SettingsCards />
    </PageScaffold>
  );
}
