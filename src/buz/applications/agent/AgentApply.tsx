import { useState } from 'react';

import { readNumber, type Id } from '../../../api/core/fields';
import { useParams } from '../../../services/navigation/useParams';
import { useAuth } from '../../../services/session/AuthContext';
import { CorporateTransferSheet, type DueTransfer } from '../common/transfer/CorporateTransferSheet';
import { useApplicationForm } from '../common/useApplicationForm';
import { useApplyCheck } from './agentDesk';
import { agentDrafts, EMPTY, hasContent, restoreDraft } from './agentForm';
import { ApplyView } from './ApplyView';
import { MenuView } from './MenuView';
import { DetailView } from './review/DetailView';
import { ReviewView } from './review/ReviewView';
import { useApplicant } from './useApplicant';

/** Applying to look after a region, and what has become of it. */
export function AgentApply() {
  const { lastPersonKey } = useAuth();
  // What somebody has filled in is not for the next one who signs in.
  return <Application key={lastPersonKey} />;
}

type Place = { view: 'menu' | 'apply' | 'review' } | { view: 'reviewDetail'; id: Id };

/** A notice leads to all applications, or to the one that it names. */
function placeOf({ initialView, openDetailApplicationId }: ReturnType<typeof useParams<'AgentApply'>>): Place {
  const id = readNumber(openDetailApplicationId) ?? 0;
  if (id >= 1) return { view: 'reviewDetail', id };
  return { view: id > 0 || initialView === 'review' ? 'review' : 'menu' };
}

function Application() {
  const params = useParams('AgentApply');
  const applicant = useApplicant();
  const check = useApplyCheck();
  const wanted = placeOf(params);
  const [place, setPlace] = useState(wanted);
  // Another notice may lead to the screen that is open already.
  const [followed, setFollowed] = useState(params);
  if (wanted.view !== 'menu' && params !== followed) {
    setFollowed(params);
    setPlace(wanted);
  }
  const [due, setDue] = useState<DueTransfer>();
  const { name = '', phone = '', idCard = '' } = applicant.data ?? {};
  const form = useApplicationForm({
    drafts: agentDrafts,
    empty: EMPTY,
    hasContent,
    restore: restoreDraft,
    account: { name, phone, idCard },
    idCard,
  });

  const apply = () => setPlace({ view: 'apply' });
  const review = () => setPlace({ view: 'review' });
  const openDetail = (id: Id) => setPlace({ view: 'reviewDetail', id });
  const openMenu = () => {
    form.settleDraft(false);
    setPlace({ view: 'menu' });
  };

  return (
    <>
      {place.view === 'menu' && <MenuView onApply={apply} onReview={review} />}
      {place.view === 'apply' && (
        <ApplyView
          form={form}
          onBack={openMenu}
          onSent={() => {
            check.put({ hasPendingOrApproved: true });
            review();
          }}
          onDue={setDue}
        />
      )}
      {place.view === 'review' && <ReviewView onApply={apply} onOpen={openDetail} onBack={openMenu} />}
      {place.view === 'reviewDetail' && <DetailView id={place.id} form={form} onApply={apply} onBack={review} />}
      <CorporateTransferSheet
        bizType="agent_apply"
        due={due}
        onClose={() => setDue(undefined)}
        onSubmitted={openDetail}
      />
    </>
  );
}
