import { EmptyState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';

/** Shows only a text about lotteries. The user can take part in them in the `MemberCenter`. */
export const Lottery = () => (
  <Screen header={<ScreenHeader title="抽奖活动" />}>
    <EmptyState drawing="rising" title="抽奖活动" hint="参与抽奖，赢取好礼" />
  </Screen>
);
