import { useState } from 'react';

import type { MerchantApplicationRow } from '../../../api/account/merchantApplication';
import { apiService } from '../../../api/ApiService';
import { orNone } from '../../../api/core/ApiResult';
import { readRows } from '../../../api/core/fields';
import { ChoiceSheet } from '../../../components/layers/ChoiceSheet';
import { useLeft } from '../../../hooks/useLeft';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { tell } from '../../../platform/alerts/ask';
import type { Matter } from '../../../platform/alerts/matter';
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
  const left = useLeft();
  const [rejected, setRejected] = useState<MerchantApplicationRow>();

  const handleApplyAsMerchant = () =>
    run(async (pressed) => {
      const { success, message, data } = orNone(await apiService.getMerchantApplyList(FIRST_APPLICATIONS), {
        list: [],
      });
      // Nobody is taken into the form from where they have gone since.
      if (left.current) return;
      if (!success) return tell(pressed, '提示', message ?? '');
      const found = readRows(data?.list).find(({ status }) => status === 'rejected');
      if (found) setRejected(found);
      else onApply();
    });

  const enter = (way: (row: MerchantApplicationRow, pressed: Matter) => Promise<boolean>) => () =>
    void run(async (pressed) => {
      if (rejected && (await way(rejected, { ...pressed, called: '上次的申请' })) && !left.current) onApply();
    });

  const edit = enter(async ({ id }, pressed) => {
    const { success, message, data } = await apiService.getMerchantApplyDetail(id);
    if (success && data) return ways.edit(data, id);
    tell(pressed, '提示', message ?? '');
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
      <ChoiceSheet
        visible={rejected !== undefined}
        title="选择操作"
        message={`您上次的申请已被拒绝，原因：${(rejected && refusalOf(rejected)) || '暂无具体原因'}`}
        choices={[
          { label: '编辑资料', onPress: edit },
          { label: '从草稿继续', onPress: enter(({ id }, pressed) => ways.continueDraft(id, pressed)) },
          { label: '重新填写', danger: true, onPress: enter(ways.startOver) },
        ]}
        onClose={() => setRejected(undefined)}
      />
    </ApplicationMenu>
  );
}
