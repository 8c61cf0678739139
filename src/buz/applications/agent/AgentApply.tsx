import { readText } from '../../../api/core/fields';
import { useAuth } from '../../../services/session/AuthContext';
import { useApplyCheck } from '../common/applicationDesk';
import { momentOf } from '../common/moments';
import { DetailView } from '../common/review/DetailView';
import { ReviewView } from '../common/review/ReviewView';
import { useApplicationForm } from '../common/useApplicationForm';
import { useApplicationPlace } from '../common/useApplicationPlace';
import { agentDesk } from './agentDesk';
import { agentDrafts, EMPTY, hasContent, restoreDraft } from './agentForm';
import { ApplyView } from './ApplyView';
import { MenuView } from './MenuView';
import { useApplicant } from './useApplicant';
import { useReentry } from './useReentry';

/** Applying to look after a region, and what has become of it. */
export function AgentApply() {
  const { lastUserKey } = useAuth();
  // What somebody has filled in is not for the next one who signs in.
  return <Application key={lastUserKey} />;
}

function Application() {
  const { name = '', phone = '', idCard = '' } = useApplicant().data ?? {};
  const check = useApplyCheck(agentDesk);
  const form = useApplicationForm({
    drafts: agentDrafts,
    empty: EMPTY,
    hasContent,
    restore: restoreDraft,
    account: { name, phone, idCard },
    idCard,
  });
  const ways = useReentry(form);
  const { place, apply, review, openDetail, openMenu, tellSent, transfer } = useApplicationPlace({
    route: 'AgentApply',
    form,
    check,
    sent: '您的代理商申请已提交，我们将在3-5个工作日内完成审核，请耐心等待。审核结果将通过短信通知您。',
  });

  return (
    <>
      {place.view === 'menu' && <MenuView onApply={apply} onReview={review} />}
      {place.view === 'apply' && <ApplyView form={form} onBack={openMenu} onSent={tellSent} />}
      {place.view === 'review' && (
        <ReviewView
          desk={agentDesk}
          hint="您还没有提交过申请，请先申请成为代理商"
          wordsOf={(row) => ({
            title: readText(row.subjectName) || readText(row.name),
            lines: [readText(row.applicationNumber), momentOf(row.applyDate)].filter(Boolean),
          })}
          mayApply={!check.data?.hasPendingOrApproved}
          onApply={apply}
          onOpen={openDetail}
          onBack={openMenu}
        />
      )}
      {place.view === 'reviewDetail' && (
        <DetailView desk={agentDesk} id={place.id} ways={ways} onApply={apply} onBack={review} />
      )}
      {transfer}
    </>
  );
}
