import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { NumberText } from '../../components/base/NumberText';
import { Touchable } from '../../components/base/Touchable';
import { Badge, Pill, RedDot } from '../../components/controls/Badge';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { Grid } from '../../components/lists/Grid';
import { PullToRefresh } from '../../components/page/PullToRefresh';
import { Screen } from '../../components/page/Screen';
import { TabHeader } from '../../components/page/TabHeader';
import { space, type Color } from '../../components/tokens';
import { NotificationCard, TintedIcon } from '../common/NotificationCard';

interface Todo {
  icon: IconName;
  /**
   * Tints the icon only; the count and its unit use `numberColor`.
   */
  color: Color;
  /** A darker shade of `color`, so that the number is easy to read. */
  numberColor: Color;
  title: string;
  /**
   * Cut off after two lines on the card.
   */
  description: string;
  count: number;
  /**
   * Leaving it out means not urgent: the card then has no pill beside the icon.
   */
  urgent?: boolean;
}

const TODOS: Todo[] = [
  {
    icon: 'x31daifahuo',
    color: 'taskBlue',
    numberColor: 'info',
    title: '待处理订单',
    description: '需要确认和安排生产的订单',
    count: 12,
    urgent: true,
  },
  {
    icon: 'xchushoujiahuoshangpin',
    color: 'taskRed',
    numberColor: 'danger',
    title: '需要补货',
    description: '库存不足，需要安排生产',
    count: 8,
    urgent: true,
  },
  {
    icon: 'x31daifahuo',
    color: 'levelHigh',
    numberColor: 'success',
    title: '待发货',
    description: '生产完成，等待发货',
    count: 25,
  },
  {
    icon: 'chart',
    color: 'taskAmber',
    numberColor: 'warning',
    title: '质检待处理',
    description: '待质检的产品批次',
    count: 5,
  },
];

/**
 * `as const` keeps icon and colour names as literal types, which the card's props can accept
 * without a separate interface. `content` and `fresh` are taken out before the rest is spread into
 * `NotificationCard`, so any further key added here would reach that card as a prop.
 */
const NOTICES = [
  {
    icon: 'xjinggao',
    color: 'taskRed',
    title: '紧急补货提醒',
    content: '手工辣椒酱仅剩 12 瓶，请尽快安排生产',
    time: '10分钟前',
    fresh: true,
  },
  {
    icon: 'x31daifahuo',
    color: 'taskBlue',
    title: '新订单通知',
    content: '收到新的联盟订单 LM202612230018，请及时确认',
    time: '1小时前',
    fresh: true,
  },
  {
    icon: 'xjinggao',
    color: 'taskRed',
    title: '补货提醒',
    content: '刺梨原汁库存不足，建议补货',
    time: '3小时前',
    fresh: false,
  },
  {
    icon: 'xtongzhizhongxin_o',
    color: 'taskGrey',
    title: '系统通知',
    content: '生产计划已更新，请查看最新安排',
    time: '昨天',
    fresh: false,
  },
] as const;

/**
 * Counted once when the module loads, which is enough for a constant list: two of the four notices
 * are fresh, so the badge gets 2. If notices become state, this has to move into the component.
 */
const unread = NOTICES.filter(({ fresh }) => fresh).length;

/** The home tab of factories. It shows sample data, and its cards don't open anything yet. */
export const FactoryHome = () => (
  <Screen
    header={<TabHeader sample title="厂家工作台" />}
    refreshControl={<PullToRefresh refreshing={false} onRefresh={() => {}} />}
  >
    <View style={styles.head}>
      <Icon name="xbijijilu" size={22} />
      <AppText kind="title" accessibilityRole="header">
        待办事项
      </AppText>
    </View>
    <Grid columns={2}>
      {TODOS.map((todo) => (
        <TodoCard key={todo.title} {...todo} />
      ))}
    </Grid>
    <View style={styles.head}>
      <Icon name="xtongzhizhongxin_o" size={22} />
      <AppText kind="title" accessibilityRole="header">
        消息通知
      </AppText>
      <Badge count={unread} />
    </View>
    <View style={styles.notices}>
      {NOTICES.map(({ content, fresh, ...notice }) => (
        <NotificationCard
          key={notice.title}
          {...notice}
          text={content}
          unreadBackground={fresh && 'alarmFaint'}
          badge={fresh && <RedDot />}
          onPress={() => {}}
        />
      ))}
    </View>
  </Screen>
);

/**
 * The unit after the number takes its colour from the outer text, so both texts get `numberColor`.
 * The explicit `{' '}` is needed because JSX drops the line break between the number and the unit.
 */
const TodoCard = ({ icon, color, numberColor, title, description, count, urgent }: Todo) => (
  <Touchable pressEffect="shrink" style={styles.todo}>
    <Card style={styles.card}>
      <View style={styles.sign}>
        <TintedIcon icon={icon} color={color} />
        {urgent && <Pill small label="紧急" tone="danger" />}
      </View>
      <AppText strong color={numberColor}>
        <NumberText size="l" color={numberColor}>
          {count}
        </NumberText>{' '}
        项
      </AppText>
      <AppText kind="title">{title}</AppText>
      <AppText kind="small" color="textSoft" numberOfLines={2}>
        {description}
      </AppText>
    </Card>
  </Touchable>
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, marginBottom: -space.s },
  todo: { flexGrow: 1 },
  card: { flexGrow: 1, gap: space.xs },
  sign: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  notices: { gap: space.s },
});
