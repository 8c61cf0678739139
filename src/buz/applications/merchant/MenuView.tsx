/*
 * Decides what happens before the application form opens. A request for the first page of
 * applications either leads straight to the form or, if it finds a rejected one, to a sheet that
 * offers ways to reuse or discard it. Each way prepares the form first, and the form opens only if
 * that succeeds. The initial request and the sheet's actions share one `run`, and both check after
 * waiting whether the user is still here.
 */
import { useState } from 'react';

import type { MerchantApplicationRow } from '../../../api/account/merchantApplication';
import { apiService } from '../../../api/ApiService';
import { defaultIfNotFound, REQUEST_FAILED_MESSAGE } from '../../../api/core/ApiResult';
import { readRows } from '../../../api/core/fields';
import { ActionSheet } from '../../../components/layers/ActionSheet';
import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { FIRST_PAGE, usePendingOrApprovedCheck } from '../common/applicationConfig';
import { ApplicationMenu } from '../common/ApplicationMenu';
import { getRejectReason } from '../common/reviewStatus';
import { merchantApplicationConfig } from './merchantApplicationConfig';
import type { MerchantReapplyActions } from './useReapplyActions';

interface Props {
  reapplyActions: MerchantReapplyActions;
  onApply: () => void;
  onReview: () => void;
}

export function MenuView({ reapplyActions, onApply, onReview }: Props) {
  const { busy, run } = useOneAtATime();
  const isUnmounted = useIsUnmounted();
  // Also controls the sheet: it is visible exactly while this is set.
  const [rejectedApplication, setRejectedApplication] = useState<MerchantApplicationRow>();

  const handleApplyAsMerchant = () =>
    run(async (origin) => {
      // "Not found" is replaced by an empty list, so a user without applications gets to the form
      // instead of an error.
      const { success, message, data } = defaultIfNotFound(await apiService.getMerchantApplyList(FIRST_PAGE), {
        list: [],
      });
      // The user has left this page, so don't open the form.
      if (isUnmounted.current) return;
      if (!success) return showAlert(origin, '提示', message || REQUEST_FAILED_MESSAGE);
      // Takes the first rejected row in the order of the response, and looks only at the page that
      // was requested.
      const lastRejected = readRows(data?.list).find(({ status }) => status === 'rejected');
      if (lastRejected) setRejectedApplication(lastRejected);
      else onApply();
    });

  // Wraps an action of the sheet in a press handler. The action returns whether the form is ready;
  // on `false`, the user stays in the menu. The handler keeps the row from its own render, so
  // closing the sheet doesn't take it away from a running action.
  const openFormAfter = (action: (row: MerchantApplicationRow, origin: DialogOrigin) => Promise<boolean>) => () =>
    void run(async (origin) => {
      // The order matters: `isUnmounted` is read after the action, to notice a user who left while
      // it ran.
      if (
        rejectedApplication &&
        (await action(rejectedApplication, { ...origin, actionName: '上次的申请' })) &&
        !isUnmounted.current
      )
        onApply();
    });

  // Only the row's ID is used here: the values for the form come from the detail request. If that
  // fails, the alert explains it and `false` keeps the form closed.
  const edit = openFormAfter(async ({ id }, origin) => {
    const { success, message, data } = await apiService.getMerchantApplyDetail(id);
    if (success && data) return reapplyActions.edit(data, id);
    showAlert(origin, '提示', message || REQUEST_FAILED_MESSAGE);
    return false;
  });

  return (
    <ApplicationMenu
      title="店铺商家"
      check={usePendingOrApprovedCheck(merchantApplicationConfig)}
      apply={{
        icon: 'xdianpu',
        title: '申请成为商家',
        text: '填写店铺信息，提交审核申请',
        busy,
        onPress: () => void handleApplyAsMerchant(),
      }}
      review={{ title: '查看申请记录', text: '查看您的申请审核状态', onPress: onReview }}
    >
      <ActionSheet
        visible={rejectedApplication !== undefined}
        title="选择操作"
        message={`您上次的申请已被拒绝，原因：${(rejectedApplication && getRejectReason(rejectedApplication)) || '暂无具体原因'}`}
        actions={[
          { label: '编辑资料', onPress: edit },
          { label: '从草稿继续', onPress: openFormAfter(({ id }, origin) => reapplyActions.continueDraft(id, origin)) },
          { label: '重新填写', isDestructive: true, onPress: openFormAfter(reapplyActions.startOver) },
        ]}
        onClose={() => setRejectedApplication(undefined)}
      />
    </ApplicationMenu>
  );
}
