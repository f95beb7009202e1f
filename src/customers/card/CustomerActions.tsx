import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { useAppState, useRights } from '#/account/appState';
import { customerDocumentsPage } from '#/contracts/pages';
import { offerCustomerArchive, takeCustomerFromArchive } from '#/customers/archiveCustomer';
import { customerEditorPage } from '#/customers/pages';
import { type MenuAction, MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { pushScreen } from '#/kit/pages/pageStack';
import type { CustomerRecord } from '#/model/customer';
import { activityLogPage } from '#/reports/pages';
import IconArchive from '~icons/ic/outline-archive';
import IconEdit from '~icons/ic/outline-edit';
import IconFolder from '~icons/ic/outline-folder';
import IconHistory from '~icons/ic/outline-history';
import IconUnarchive from '~icons/ic/outline-unarchive';

/** What can be done with the customer's page: in its bar, or on its first card when it stands beside the list. */
export function CustomerActions({
  customer,
  onDark = false,
}: {
  customer: CustomerRecord;
  onDark?: boolean;
}) {
  const { repository } = useAppState();
  const { canSell, seesCustomers } = useRights();

  const archive: MenuAction = customer.arsiv
    ? {
        label: 'Arşivden çıkar',
        detail: 'Listelerde yeniden görünür.',
        icon: IconUnarchive,
        onSelected: () => takeCustomerFromArchive(repository, customer),
      }
    : {
        label: 'Arşive al',
        detail:
          'Listelerde görünmez, aramada bulunur; kartından geri alırsın. Kayıtları ve alacağı yerinde kalır.',
        icon: IconArchive,
        onSelected: () => offerCustomerArchive(repository, customer),
      };

  return (
    <>
      {repository.isBusinessAccount && !repository.isEmployee && (
        <Tooltip title="İşlem geçmişi">
          <IconButton color="inherit" onClick={() => pushScreen(activityLogPage, { customer })}>
            <IconHistory />
          </IconButton>
        </Tooltip>
      )}
      {seesCustomers && (
        <Tooltip title="Belgeler">
          <IconButton color="inherit" onClick={() => pushScreen(customerDocumentsPage, { customer })}>
            <IconFolder />
          </IconButton>
        </Tooltip>
      )}
      {canSell && (
        <Tooltip title="Düzenle">
          <IconButton color="inherit" onClick={() => pushScreen(customerEditorPage, { customer })}>
            <IconEdit />
          </IconButton>
        </Tooltip>
      )}
      <MoreActionsMenu
        tooltip="Diğer işlemler"
        actions={repository.isEmployee ? [] : [archive]}
        onDarkBackground={onDark}
      />
    </>
  );
}
