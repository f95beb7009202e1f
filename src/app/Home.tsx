import { useBusiness, useCurrentUser } from '#/account/appState';
import { confirmAndSignOut } from '#/account/signOut';
import { ActionButton } from '#/kit/controls/ActionButton';
import { currentActorName, departmentsText } from '#/model/rights';
import { isEmployeeUser } from '#/model/user';

export function Home() {
  const person = useCurrentUser();
  const business = useBusiness();
  return (
    <main>
      <h1>{currentActorName(person, business)}</h1>
      <p>{isEmployeeUser(person) ? departmentsText(person.departmanlar) : business.firmaAdi}</p>
      <ActionButton onClick={() => confirmAndSignOut('Kayıtların silinmez; tekrar girince geri gelir.')}>
        Çıkış yap
      </ActionButton>
    </main>
  );
}
