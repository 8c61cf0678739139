/*
 * Connects the views of the agent application: menu, form, list and detail. useApplicationViews
 * holds which one is shown and supplies the functions that switch between them, which are passed
 * on as callbacks. The form state lives above the views, so it doesn't depend on ApplyView being
 * mounted, and the reapply actions work on the same form.
 */
import { readText } from '../../../api/core/fields';
import { useAuth } from '../../../services/session/AuthContext';
import { usePendingOrApprovedCheck } from '../common/applicationConfig';
import { formatDateTimeValue } from '../common/dateValues';
import { ApplicationDetailView } from '../common/review/ApplicationDetailView';
import { ApplicationListView } from '../common/review/ApplicationListView';
import { useApplicationForm } from '../common/useApplicationForm';
import { useApplicationViews } from '../common/useApplicationViews';
import { agentApplicationConfig } from './agentApplicationConfig';
import { agentDrafts, EMPTY, formFromDraft, hasContent } from './agentForm';
import { ApplyView } from './ApplyView';
import { MenuView } from './MenuView';
import { useApplicant } from './useApplicant';
import { useReapplyActions } from './useReapplyActions';

/** Lets the user apply to become the agent of a region, and shows the status of earlier applications. */
export function AgentApply() {
  const { lastUserKey } = useAuth();
  // The form contains personal data, so the `key` resets it when another user signs in.
  return <UserApplication key={lastUserKey} />;
}

function UserApplication() {
  // The values are empty strings until the applicant has loaded. These defaults replace undefined,
  // but not null.
  const { name = '', phone = '', idCard = '' } = useApplicant().data ?? {};
  // While this has no data, `canApplyNow` below is true, so the list doesn't wait for the check.
  const check = usePendingOrApprovedCheck(agentApplicationConfig);
  const form = useApplicationForm({
    drafts: agentDrafts,
    empty: EMPTY,
    hasContent,
    restore: formFromDraft,
    accountValues: { name, phone, idCard },
  });
  const reapplyActions = useReapplyActions(form);
  // `transferSheet` is rendered outside the conditions below, so it can appear together with
  // whichever view is open.
  const { viewState, openForm, openList, openDetail, openMenu, showSubmitted, transferSheet } = useApplicationViews({
    route: 'AgentApply',
    form,
    check,
    submittedMessage: '您的代理商申请已提交，我们将在3-5个工作日内完成审核，请耐心等待。审核结果将通过短信通知您。',
  });

  // In the list, a row without a `subjectName` is titled by its `name`, and filter(Boolean) drops
  // an empty number or date instead of leaving a blank line. Going back leads from the detail to
  // the list, and from there to the menu.
  return (
    <>
      {viewState.view === 'menu' && <MenuView onApply={openForm} onReview={openList} />}
      {viewState.view === 'apply' && <ApplyView form={form} onBack={openMenu} onSent={showSubmitted} />}
      {viewState.view === 'review' && (
        <ApplicationListView
          config={agentApplicationConfig}
          emptyHint="您还没有提交过申请，请先申请成为代理商"
          getTexts={(row) => ({
            title: readText(row.subjectName) || readText(row.name),
            lines: [readText(row.applicationNumber), formatDateTimeValue(row.applyDate)].filter(Boolean),
          })}
          canApplyNow={!check.data?.hasPendingOrApproved}
          onApply={openForm}
          onOpen={openDetail}
          onBack={openMenu}
        />
      )}
      {viewState.view === 'reviewDetail' && (
        <ApplicationDetailView
          config={agentApplicationConfig}
          id={viewState.id}
          reapplyActions={reapplyActions}
          onApply={openForm}
          onBack={openList}
        />
      )}
      {transferSheet}
    </>
  );
}
