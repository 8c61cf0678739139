/*
 * Turns a list of tasks into cards with a name, a mark for tasks completed today, and the two
 * rewards. It only displays what it gets, so the caller has to pass a new list after a task is
 * done.
 */
import { StyleSheet, View } from 'react-native';

import type { MemberTask } from '../../../api/account/membership';
import { readFlag, readNumber, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Tag } from '../../../components/controls/Badge';
import { Icon } from '../../../components/icons/Icon';
import { EmptyState } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';

/** Text for tasks without a fixed reward: they earn as many points as the order costs. */
const ORDER_AMOUNT = '实际订单金额';

/** Lists the tasks that earn diamonds and growth points (成长值). */
export function TaskCards({ tasks }: { tasks: MemberTask[] }) {
  // An empty list gets a drawing and a title, so the section doesn't look broken.
  if (tasks.length === 0) return <EmptyState drawingWidth={180} title="暂无会员任务" />;
  // A growth reward that is missing, unreadable or 0 counts as not fixed and shows the order
  // amount text. For example, 5 diamonds and 0 growth points read "钻石 +5" and "成长值 + 实际订单金额".
  return tasks.map((task) => (
    <Card key={task.uuid} style={styles.card}>
      <View style={styles.line}>
        <AppText strong style={styles.name}>
          {readText(task.name)}
        </AppText>
        {readFlag(task.completed_today) && <Tag tone="success" label="今日已完成" />}
      </View>
      <View style={styles.line}>
        <Icon name="xzuanshi" size={16} color="accentText" strokeWidth={2} />
        <AppText kind="small" color="textSoft">
          钻石 +{readNumber(task.diamond_reward) === 0 ? ORDER_AMOUNT : readText(task.diamond_reward)}
        </AppText>
        <AppText kind="small" color="textSoft">
          成长值 + {(readNumber(task.exp_reward) ?? 0) > 0 ? task.exp_reward : ORDER_AMOUNT}
        </AppText>
      </View>
    </Card>
  ));
}

/**
 * The name takes the free width, which pushes the completed tag to the right edge.
 */
const styles = StyleSheet.create({
  card: { gap: space.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  name: { flex: 1 },
});
