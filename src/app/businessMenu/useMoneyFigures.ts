import { EMPTY } from 'rxjs';
import { useAppState } from '#/account/appState';
import { useReceivables } from '#/account/useReceivables';
import { cashDeskPage } from '#/cash/pages';
import { receivablesPage } from '#/customers/pages';
import { watchCollectionsBetween } from '#/data/cashQueries';
import { onlyWhole } from '#/data/onlyWhole';
import { useWatch } from '#/data/useWatch';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { monthPeriodOf } from '#/kit/text/periods';
import { useShownTime } from '#/kit/useShownTime';
import type { KeyFigure } from '#/kit/views/KeyFigureRow';
import { outstandingOnJobs, outstandingOnSales } from '#/model/receivables';

/** This month's money and what is still owed, for those who keep the cash desk. */
export function useMoneyFigures(isShown: boolean): KeyFigure[] {
  const { repository } = useAppState();
  const [month] = useShownTime(monthPeriodOf);
  const { state: collections } = onlyWhole(
    useWatch(
      () => (isShown ? watchCollectionsBetween(repository, month.start, month.end) : EMPTY),
      [repository, month, isShown],
    ),
  );
  const owed = useReceivables({ forSums: true });
  if (!isShown) return [];

  return [
    {
      value: collections.value && formatLira(sumOf(collections.value, ({ tutar }) => tutar)),
      label: 'Bu ay tahsilat',
      onTap: () => pushScreen(cashDeskPage),
    },
    {
      value: owed && formatLira(outstandingOnJobs(owed) + outstandingOnSales(owed)),
      label: 'Bekleyen alacak',
      onTap: () => pushScreen(receivablesPage),
    },
  ];
}
