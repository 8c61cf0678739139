/*
 * Shows the entry menu for agents. The hook runs on each render of MenuView, so it must stay
 * unconditional; its result goes to ApplicationMenu together with two entries that leave
 * navigation to the caller.
 */
import { usePendingOrApprovedCheck } from '../common/applicationConfig';
import { ApplicationMenu } from '../common/ApplicationMenu';
import { agentApplicationConfig } from './agentApplicationConfig';

interface Props {
  onApply: () => void;
  onReview: () => void;
}

export const MenuView = ({ onApply, onReview }: Props) => (
  <ApplicationMenu
    title="代理商"
    check={usePendingOrApprovedCheck(agentApplicationConfig)}
    apply={{
      icon: 'xdailishang',
      title: '申请成为代理商',
      text: '填写基本信息与资质，提交审核申请',
      onPress: onApply,
    }}
    review={{ title: '查看审核进度', text: '查看您的申请审核状态与记录', onPress: onReview }}
  />
);
