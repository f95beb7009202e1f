/*
 * Fetches the customers whose cards were deleted, with their documents, and shows them or the
 * state of the fetch. The exported page decides whose account it is: a given one, or else the
 * business of the signed-in person. Both ways end in the same component, which differs just by uid
 * and title.
 */
import Button from '@mui/material/Button';
import { useReducer } from 'react';
import { from } from 'rxjs';
import { useAppState } from '#/account/appState';
import { fetchCustomersWithDeletedCards } from '#/data/dataFunctions';
import { describeServerError } from '#/data/errorTexts';
import { useWatch } from '#/data/useWatch';
import { pageWidths } from '#/kit/frames/PageScaffold';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { RemovedCustomerGroupList } from '#/reports/audit/RemovedCustomerGroupList';
import IconCloudOff from '~icons/ic/outline-cloud-off';

/**
 * "Kartı silinen müşteriler": their quotes, forms, jobs and payments are kept, but no list leads there. An
 * administrator looks into somebody's account, an owner into his own.
 */
export function RemovedCustomersPage({ account }: { account?: { uid: string; title: string } }) {
  // The choice is between two components so that useAppState is called in the second case alone; a
  // hook must not be called conditionally inside one component.
  return account ? <RemovedCustomers {...account} /> : <OwnRemovedCustomers />;
}

/**
 * An own account needs no name in the top bar, and joinNonBlankWithDot leaves the blank title out.
 */
const OwnRemovedCustomers = () => <RemovedCustomers uid={useAppState().repository.businessId} title="" />;

function RemovedCustomers({ uid, title }: { uid: string; title: string }) {
  // A counter that serves as a retry signal: its value isn't shown, but every tap makes it differ
  // from the last one.
  const [asked, askAgain] = useReducer((count: number) => count + 1, 0);
  // The fetch starts inside the callback, so running the callback again makes a new request
  // instead of reusing a settled promise. A higher counter changes the dependencies even though
  // the uid is the same.
  const { value: found, error } = useWatch(() => from(fetchCustomersWithDeletedCards(uid)), [uid, asked]);
  // The error is looked at first and hides a result that may still be there. With neither error
  // nor result the page is loading.
  return (
    <>
      <TopBar title={joinNonBlankWithDot(['Kartı silinen müşteriler', title])} pageWidth="880px" />
      {error ? (
        <EmptyState
          icon={IconCloudOff}
          message={describeServerError(error)}
          action={
            <Button variant="outlined" onClick={askAgain}>
              Yeniden dene
            </Button>
          }
        />
      ) : found ? (
        <PageWidthBox maxWidth={pageWidths.liste}>
          <RemovedCustomerGroupList {...found} />
        </PageWidthBox>
      ) : (
        <LoadingView />
      )}
    </>
  );
}
