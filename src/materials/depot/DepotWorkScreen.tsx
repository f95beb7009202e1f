/*
 * Lists requested corrections and open requests from two live sources in the app state, and
 * follows them as they change. Corrections come first, under a heading with their number, and the
 * other requests follow without a heading. When there are none of either, an explanation takes
 * their place, with a button that leads to the stock list.
 */
import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { EmptyState } from '#/kit/views/EmptyState';
import { StatusNote } from '#/kit/views/StatusNote';
import { CorrectionRequestCard } from '#/materials/depot/CorrectionRequestCard';
import { OpenRequestCard } from '#/materials/depot/OpenRequestCard';
import { stockListPage } from '#/stock/pages';
import IconInventory from '~icons/ic/outline-inventory-2';

/** The depot's inbox: what technicians, customers and wholesalers wait for. */
export function DepotWorkScreen() {
  const { openMaterialRequests, correctionRequests } = useAppState();
  // The length is read below without a fallback, so both sources must give a list from the first
  // drawing on.
  const requests = useLive(openMaterialRequests);
  const corrections = useLive(correctionRequests);
  // The empty state depends on the sum of both lists, so a single correction is enough to hide it.
  // The heading depends on the corrections alone.
  return (
    <>
      <TopBar title="Malzeme talepleri" />
      <PageWidthBox>
        {requests.length + corrections.length === 0 && (
          <EmptyState
            icon={IconInventory}
            title="Bekleyen talep yok"
            message="Usta sahadan malzeme isteyince burada görünür; hazırlayıp teslim edersin."
            action={
              <Button variant="contained" onClick={() => pushScreen(stockListPage)}>
                Stoğa göz at
              </Button>
            }
          />
        )}
        <PageColumn gap={10}>
          {corrections.length > 0 && (
            <SectionHeading
              title="Ustanın düzeltme istedikleri"
              trailing={<StatusNote tone="uyari">{corrections.length}</StatusNote>}
            />
          )}
          {corrections.map((request) => (
            <CorrectionRequestCard key={request.id} request={request} />
          ))}
          {requests.map((request) => (
            <OpenRequestCard key={request.id} request={request} />
          ))}
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
