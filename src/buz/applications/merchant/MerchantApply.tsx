/*
 * Holds one application form and switches between the menu, the form, the list of applications and
 * the details of one. `useApplicationViews` supplies the current view and the functions that
 * change it, which are passed to the views as callbacks. The form, the reapply actions and the
 * check for existing applications are created above the views, so that several views work with the
 * same ones.
 */
import { readText } from '../../../api/core/fields';
import { useVerifiedIdentity } from '../../../domains/money/useVerifiedIdentity';
import { useAuth } from '../../../services/session/AuthContext';
import { usePendingOrApprovedCheck } from '../common/applicationConfig';
import { formatDateTimeValue } from '../common/dateValues';
import { ApplicationDetailView } from '../common/review/ApplicationDetailView';
import { ApplicationListView } from '../common/review/ApplicationListView';
import { getRejectReason } from '../common/reviewStatus';
import { useApplicationForm } from '../common/useApplicationForm';
import { useApplicationViews } from '../common/useApplicationViews';
import { ApplyView } from './ApplyView';
import { formFromDraft, merchantDrafts } from './formFromDraft';
import { MenuView } from './MenuView';
import { merchantApplicationConfig } from './merchantApplicationConfig';
import { EMPTY, hasContent } from './merchantForm';
import { useReapplyActions } from './useReapplyActions';

/** Lets the user apply to open a shop, and shows the status of earlier applications. */
export function MerchantApply() {
  const { lastUserKey } = useAuth();
  // The form contains personal data, so the `key` resets it when another user signs in.
  return <UserApplication key={lastUserKey} />;
}

/**
 * The hooks are called here and not in the views, so the state they keep outlasts a switch from
 * one view to another.
 */
function UserApplication() {
  // Both values are empty strings until the identity is loaded, so `accountValues` always contains
  // text.
  const { realName = '', idCard = '' } = useVerifiedIdentity().data ?? {};
  // Used twice: by the view logic and for `canApplyNow` in the list, which is true unless the
  // loaded data reports a pending or approved application.
  const check = usePendingOrApprovedCheck(merchantApplicationConfig);
  const form = useApplicationForm({
    drafts: merchantDrafts,
    empty: EMPTY,
    hasContent,
    restore: formFromDraft,
    accountValues: { legalPersonName: realName, legalPersonIdCard: idCard },
  });
  // Bound to the form above. Both the menu and the detail view receive these actions, so whatever
  // they restore ends up in the form that `ApplyView` shows.
  const reapplyActions = useReapplyActions(form);
  const { viewState, openForm, openList, openDetail, openMenu, showSubmitted, transferSheet } = useApplicationViews({
    route: 'MerchantApply',
    form,
    check,
    submittedMessage: '您的店铺商家申请已提交，我们将在1-3个工作日内完成审核，请耐心等待。审核结果将通过短信通知您。',
  });

  // The conditions compare the same `viewState.view` with different names, so at most one view is
  // mounted. `transferSheet` is outside them and can appear over any view.
  return (
    <>
      {viewState.view === 'menu' && <MenuView reapplyActions={reapplyActions} onApply={openForm} onReview={openList} />}
      {viewState.view === 'apply' && <ApplyView form={form} onBack={openMenu} onSent={showSubmitted} />}
      {viewState.view === 'review' && (
        <ApplicationListView
          config={merchantApplicationConfig}
          emptyHint="您还没有提交过申请，请先申请成为商家"
          getTexts={(row) => ({
            title: readText(row.shopName) || '店铺申请',
            lines: [
              `申请编号：${readText(row.applicationNumber)}`,
              `申请时间：${formatDateTimeValue(row.applyDate)}`,
              `推荐人：${readText(row.recommenderNickname) || (row.recommenderUuid ? '已关联' : '未填写')}`,
              ...(row.reviewDate ? [`审核时间：${formatDateTimeValue(row.reviewDate)}`] : []),
            ],
            rejectReason: getRejectReason(row),
            approvedText: '恭喜您！该申请已通过审核。线上合同签署功能即将开放，请留意平台通知。',
          })}
          canApplyNow={!check.data?.hasPendingOrApproved}
          onApply={openForm}
          onOpen={openDetail}
          onBack={openMenu}
        />
      )}
      {viewState.view === 'reviewDetail' && (
        <ApplicationDetailView
          config={merchantApplicationConfig}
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
