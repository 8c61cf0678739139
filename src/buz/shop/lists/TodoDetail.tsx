/*
 * Turns the tasks it is given into cards, whose icon, colour and target page follow from the type
 * of the task. Urgency overrides the colour but leaves icon and target alone.
 */
import { readRows } from '../../../api/core/fields';
import { Pill } from '../../../components/controls/Badge';
import type { IconName } from '../../../components/icons/iconShapes';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import type { Color } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { NotificationCard } from '../../common/NotificationCard';

interface Kind {
  icon: IconName;
  color: Color;
  /**
   * The page a tap leads to. Both are opened without parameters, so a tap shows the general page,
   * not the single task.
   */
  opens?: 'ShopOrders' | 'ReviewManage';
}

const KINDS: Record<string, Kind> = {
  order: { icon: 'xwaimai', color: 'taskBlue', opens: 'ShopOrders' },
  refund: { icon: 'xtuikuanshouhou', color: 'taskAmber', opens: 'ShopOrders' },
  review: { icon: 'xdaipingjia', color: 'taskViolet', opens: 'ReviewManage' },
};
/**
 * For a type that is absent or not listed above. It has no `opens`, so such a card does not react
 * to taps.
 */
const OTHER: Kind = { icon: 'bell', color: 'taskGrey' };

/** The merchant's open tasks. The previous page passes them, so nothing is loaded here. */
export function TodoDetail() {
  const navigation = useAppNavigation();
  const items = readRows(useParams('TodoDetail').items);
  return (
    <Screen header={<ScreenHeader title="待办事项" />}>
      {items.length === 0 && <EmptyState title="暂无待办事项" />}
      {items.map(({ id, type, urgent, title, description, time }) => {
        const { icon, color, opens } = KINDS[type ?? ''] ?? OTHER;
        // `onPress` is undefined when there is no page to open; otherwise a new function defers
        // the navigation until the tap.
        return (
          <NotificationCard
            key={id}
            icon={icon}
            color={urgent ? 'taskRed' : color}
            title={title}
            badge={urgent && <Pill small label="紧急" tone="danger" />}
            text={description}
            time={time}
            onPress={opens && (() => navigation.navigate(opens))}
          />
        );
      })}
    </Screen>
  );
}
