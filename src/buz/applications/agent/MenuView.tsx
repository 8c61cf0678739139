import { View } from 'react-native';

import { Loaded } from '../../../components/page/Loaded';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { Entrance } from '../common/Entrance';
import { useApplyCheck } from './agentDesk';

interface Props {
  onApply: () => void;
  onReview: () => void;
}

export const MenuView = ({ onApply, onReview }: Props) => (
  <Screen header={<ScreenHeader title="代理商" />}>
    <View>
      <Loaded isPart of={useApplyCheck()}>
        {({ hasPendingOrApproved }) =>
          !hasPendingOrApproved && (
            <Entrance
              icon="xdailishang"
              title="申请成为代理商"
              text="填写基本信息与资质，提交审核申请"
              onPress={onApply}
            />
          )
        }
      </Loaded>
    </View>
    <Entrance icon="xrili" title="查看审核进度" text="查看您的申请审核状态与记录" onPress={onReview} />
  </Screen>
);
