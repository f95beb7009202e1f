/*
 * Lets the user pick a month and hands its books to `AccountantWorkbook`. The chosen month and a
 * reload counter are the state kept here; a change in either starts a new read of the period
 * through `useWatch`. The workbook view appears once both that read and the live customer list are
 * there, and it can itself pick another month or ask for a reload.
 */
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useReducer, useState } from 'react';
import { from } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { loadPeriodReportData } from '#/data/monthForAccountant';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { IconAction } from '#/kit/controls/IconAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { clockOf, startOfMonth } from '#/kit/text/calendar';
import { formatMonthYear } from '#/kit/text/dates';
import { defaultReportPeriodStart } from '#/kit/text/periods';
import { useNow } from '#/kit/useNow';
import { LoadingView } from '#/kit/views/LoadingView';
import { RetryView } from '#/kit/views/RetryView';
import { AccountantWorkbook } from '#/reports/accountant/AccountantWorkbook';
import IconRefresh from '~icons/ic/round-refresh';
import styles from './AccountantWorkbookPage.module.css';

/** "Mali müşavir dökümü": a month's books in one file. */
export function AccountantWorkbookPage({ month: initial }: { month?: Date }) {
  const { repository, customers } = useAppState();
  const business = useBusiness();
  const now = useNow();
  // Stays undefined until a month is given or picked, so that the default below applies. A given
  // month is cut to its start because the select matches its options by milliseconds.
  const [chosen, selectReportMonth] = useState(initial && startOfMonth(initial));
  const month = chosen ?? defaultReportPeriodStart(business.olusturma, now);
  // The number itself means nothing: a new one changes the dependencies below and so repeats the
  // read. The reducer ignores its argument, which is why `reload` can serve directly as a click
  // handler.
  const [reading, reload] = useReducer((count: number) => count + 1, 0);
  // The period ends at the start of the next month, so November runs up to 1 December. `getTime()`
  // stands in the dependencies because two Date objects for the same month are not equal to React.
  const load = useWatch(
    () => from(loadPeriodReportData(repository, month, startOfMonth(month, 1))),
    [repository, month.getTime(), reading],
  );

  const knownCustomers = useLive(customers);
  // Last year's books are closed in spring.
  const sinceLastYear = Array.from({ length: 12 + clockOf(now).month }, (_, back) =>
    startOfMonth(now, -back),
  );
  // The report may have led here from a month longer ago.
  const months = sinceLastYear.some((one) => one.getTime() === month.getTime())
    ? sinceLastYear
    : [...sinceLastYear, month];

  // An error is looked at first, so the retry view takes the place of the workbook even if a value
  // is at hand.
  return (
    <>
      <TopBar
        title="Mali müşavir dökümü"
        actions={<IconAction label="Yenile" icon={IconRefresh} onClick={reload} />}
      />
      <PageWidthBox>
        <PageColumn>
          <p className={styles.about}>
            Seçilen ayın tahsilat, kasa, {business.isletme && "satış (fatura no'suyla), "}iş, alış faturası ve
            toptancı hareketleri tek Excel dosyasında; her biri ayrı sayfa. Müşavirine gönder ya da ön
            muhasebe programına aktar.
          </p>
          <TextField
            select
            label="Ay"
            value={month.getTime()}
            onChange={({ target }) => selectReportMonth(new Date(Number(target.value)))}
          >
            {months.map((one) => (
              <MenuItem key={one.getTime()} value={one.getTime()}>
                {formatMonthYear(one)}
              </MenuItem>
            ))}
          </TextField>
          {load.error ? (
            <RetryView
              message="Döküm hazırlanamadı. İnternet bağlantını kontrol edip yeniden dene."
              onRetry={reload}
            />
          ) : load.value && knownCustomers ? (
            <AccountantWorkbook
              month={load.value}
              customers={knownCustomers}
              thisMonth={startOfMonth(now)}
              onReload={reload}
              onSelectMonth={selectReportMonth}
            />
          ) : (
            <LoadingView />
          )}
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
