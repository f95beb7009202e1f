import { useState } from 'react';
import {
  type LeadFilter,
  leadFilters,
  matchesLeadSearch,
  passesLeadFilter,
  sortLeads,
} from '#/customers/leads/leadList';
import { ProspectRow } from '#/customers/leads/ProspectRow';
import { leadEditorPage } from '#/customers/pages';
import { watchProspectMeetings } from '#/data/adminQueries';
import { describeServerError } from '#/data/errorTexts';
import { useWatch } from '#/data/useWatch';
import { SearchField } from '#/kit/controls/SearchField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { RetryView } from '#/kit/views/RetryView';
import type { LeadRecord } from '#/model/lead';
import IconContactPhone from '~icons/ic/outline-contact-phone';
import IconError from '~icons/ic/outline-error-outline';
import IconPersonAdd from '~icons/ic/outline-person-add-alt';
import IconSearchOff from '~icons/ic/round-search-off';

/** Those whom the makers of the application want to win: whom to call next, and who has a meeting. */
export function ProspectListPage() {
  const { value: leads, error, retry } = useWatch(watchProspectMeetings, []);
  return (
    <>
      <TopBar title="Görüşmeler" />
      <PageWidthBox maxWidth={900}>
        {error ? (
          <RetryView
            icon={IconError}
            title="Liste açılamadı"
            message={describeServerError(error)}
            onRetry={retry}
          />
        ) : leads ? (
          <Prospects leads={leads} />
        ) : (
          <LoadingView />
        )}
      </PageWidthBox>
      <FloatingAction
        icon={IconPersonAdd}
        label="Yeni kişi"
        onPressed={() => pushScreen(leadEditorPage, {})}
      />
    </>
  );
}

function Prospects({ leads }: { leads: readonly LeadRecord[] }) {
  const now = useNow();
  const [typed, setTyped] = useState('');
  const [filter, setFilter] = useState<LeadFilter>('hepsi');
  if (leads.length === 0) {
    return (
      <EmptyState
        icon={IconContactPhone}
        message="Arayacağın ustaları buraya yaz. Görüştükçe sonucu, isteğini ve notunu düşersin. Tanıtım randevusu verirsen telefonuna yarım saat önce hatırlatma gelir."
      />
    );
  }

  const chips = leadFilters.map(({ key, label }) => ({
    key,
    label: `${label} ${leads.filter((lead) => passesLeadFilter(lead, key, now)).length}`,
  }));
  const shown = sortLeads(leads, now).filter(
    (lead) => passesLeadFilter(lead, filter, now) && matchesLeadSearch(lead, typed),
  );
  return (
    <PageColumn gap={10}>
      <SearchField
        label="Kişi ara"
        placeholder="Ad, meslek ya da telefon ara"
        value={typed}
        onChanged={setTyped}
      />
      <SingleChoice label="Görüşme sonucu" options={chips} value={filter} onChosen={setFilter} />
      {shown.length === 0 && <EmptyState icon={IconSearchOff} message="Bu süzgeçte kimse yok." />}
      {shown.map((lead) => (
        <ProspectRow key={lead.id} lead={lead} now={now} onTap={() => pushScreen(leadEditorPage, { lead })} />
      ))}
    </PageColumn>
  );
}
