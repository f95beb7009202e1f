/*
 * Opens the account page for the signed-in user's own id.
 */
import { useCurrentUser } from '#/account/appState';
import { StaffAccountPage } from '#/payroll/ledger/StaffAccountPage';

export function OwnAccountPage() {
  return <StaffAccountPage uid={useCurrentUser().id} />;
}
