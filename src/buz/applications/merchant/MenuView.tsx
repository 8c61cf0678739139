import { useState } from 'react';

import type { MerchantApplicationRow } from '../../../api/account/merchantApplication';
import { apiService } from '../../../api/ApiService';
import { defaultIfNotFound } from '../../../api/core/ApiResult';
import { readRows } from '../../../api/core/fields';
import { ActionSheet } from '../../../components/layers/ActionSheet';
import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { FIRST_APPLICATIONS, useApplyCheck } from '../common/applicationDesk';
import { ApplicationMenu } from '../common/ApplicationMenu';
import { refusalOf } from '../common/reviewState';
import { merchantDesk } from './merchantDesk';
import type { MerchantWaysBack } from './useReentry';

interface Props {
  ways: MerchantWaysBack;
  onApply: () => void;
  onReview: () => void;
}

export function MenuView({ ways, onApply, onReview }: Props) {
  const { busy, run } = useOneAtATime();
  const isUnmounted = useIsUnmounted();
  const [rejected, setRejected] = useState<MerchantApplicationRow>();

  const handleApplyAsMerchant = () =>
    run(async (origin) => {
      const { success, message, data } = defaultIfNotFound(await apiService.getMerchantApplyList(FIRST_APPLICATIONS), {
        list: [],
      });
      // Nobody is taken into the form from where they have gone since.
      if (isUnmounted.current) return;
      if (!success) return showAlert(origin, '提示', message ?? '');
      const found = readRows(data?.list).find(({ status }) => status === 'rejected');
      if (found) setRejected(found);
      else onApply();
    });

  const enter = (way: (row: MerchantApplicationRow, origin: DialogOrigin) => Promise<boolean>) => () =>
    void run(async (origin) => {
      if (rejected && (await way(rejected, { ...origin, actionName: '上次的申请' })) && !isUnmounted.current) onApply();
    });

  const edit = enter(async ({ id }, origin) => {
    const { success, message, data } = await apiService.getMerchantApplyDetail(id);
    if (success && data) return ways.edit(data, id);
    showAlert(origin, '提示', message ?? '');
    return false;
  });

  return (
    <ApplicationMenu
      title="店铺商家"
      check={useApplyCheck(merchantDesk)}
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
        visible={rejected !== undefined}
        title="选择操作"
        message={`您上次的申请已被拒绝，原因：${(rejected && refusalOf(rejected)) || '暂无具体原因'}`}
        actions={[
          { label: '编辑资料', onPress: edit },
          { label: '从草稿继续', onPress: enter(({ id }, origin) => ways.continueDraft(id, origin)) },
          { label: '重新填写', isDestructive: true, onPress: enter(ways.startOver) },
        ]}
        onClose={() => setRejected(undefined)}
      />
    </ApplicationMenu>
  );
}
