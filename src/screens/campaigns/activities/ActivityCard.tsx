/*
 * Renders the cards for a user's group purchases and price cuts. `GroupBuyCard` and `BargainCard`
 * translate their kind of order into a status text, a tone, a time and some extra lines, and pass
 * these to the shared `ActivityCard`, which does the layout. The order goes along unchanged, since
 * the title, pictures, prices and id are read from it in the same way for both kinds. Only the
 * countdown of an ongoing group purchase changes by itself; the cards hold no state.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Pill } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Amount } from '../../../components/figures/Amount';
import { DrProductImageCarousel } from '../../../components/figures/DrProductImageCarousel';
import { Icon } from '../../../components/icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius, space, TEXT_BESIDE_IMAGE } from '../../../components/tokens';
import { TALENT_PLACEHOLDER_COVER_URL } from '../../../config/settings';
import { useTimeDependentText } from '../../../hooks/useNow';
import { cutOneRefTimeMs, groupBuyDeliveryHint, groupBuyRefTimeMs } from '../../../services/campaigns/activityFilters';
import type { CutOneOrder } from '../../../services/campaigns/cutOneOrder';
import { getGroupBuyDisplayStatus, type GroupBuyOrder } from '../../../services/campaigns/groupBuyOrder';
import { formatDateTimeMs, getGroupBuyStatusLabel } from '../../../services/campaigns/groupBuyTexts';
import { countdownText } from '../../../services/formats/countdownText';

/**
 * The whole object is spread into `Button`, so its field names must match the props of `Button`,
 * and a field added here is passed on as well.
 */
export interface CardAction {
  label: string;
  disabled: boolean;
  onPress: () => void;
}

/**
 * Typed by string, so the compiler doesn't notice a missing status. The lookup then gives
 * undefined, and the card leaves out its status pill.
 */
export const CUT_ONE_STATUS_LABELS: Record<string, string> = {
  ongoing: '砍价中',
  success: '已砍成',
  expired: '已过期',
  cancelled: '已取消',
};

interface Props<Order> {
  order: Order;
  /**
   * Without an action, the foot of the card contains only the link to the details.
   */
  action?: CardAction;
  onPress: () => void;
}

/**
 * `isJoined` selects both the time and its label, so the two must keep using the same flag. It is
 * taken out of the props because `ActivityCard` has no such prop; the rest, `action` and
 * `onPress`, is passed on.
 */
export function GroupBuyCard({ order, isJoined, ...props }: Props<GroupBuyOrder> & { isJoined: boolean }) {
  const delivery = groupBuyDeliveryHint(order);
  // Decides the tone and whether a countdown is shown, while the visible text comes from
  // `getGroupBuyStatusLabel`. A new status therefore has to be handled in both functions, and in
  // `STATUS_TONES` if it isn't to look finished.
  const displayStatus = getGroupBuyDisplayStatus(order);
  return (
    <ActivityCard
      order={order}
      status={getGroupBuyStatusLabel(order)}
      tone={STATUS_TONES[displayStatus]}
      timeLabel={isJoined ? '参团时间' : '拼团时间'}
      time={groupBuyRefTimeMs(order, isJoined)}
      detailsLabel="查看拼团详情"
      {...props}
    >
      {delivery && (
        <AppText kind="small" strong numberOfLines={2}>
          {delivery}
        </AppText>
      )}
      {displayStatus === 'ongoing' && order.endTime && <TimeLeft end={order.endTime} />}
    </ActivityCard>
  );
}

export const BargainCard = ({ order, ...props }: Props<CutOneOrder>) => (
  <ActivityCard
    order={order}
    status={CUT_ONE_STATUS_LABELS[order.status]}
    tone={STATUS_TONES[order.status]}
    timeLabel="砍一刀时间"
    time={cutOneRefTimeMs(order)}
    detailsLabel="查看砍价详情"
    {...props}
  >
    {order.targetHelpHeads && (
      <AppText kind="small" strong>
        {order.targetHelpHeads}人砍单必成功
      </AppText>
    )}
  </ActivityCard>
);

/** A component of its own, so that only this text renders again each second, and not the whole list. */
function TimeLeft({ end }: { end: number }) {
  // `end` is a timestamp in milliseconds: if it is 90 seconds away, `countdownText` receives about
  // 90000. The time is read inside the callback, so each evaluation sees the current clock.
  // `replace` with a string removes only the first space.
  const left = useTimeDependentText(() => countdownText(end - Date.now(), 'some').replace(' ', ''));
  return (
    <AppText kind="small">
      剩余成团时间：
      <NumberText size="xs" color="accentText">
        {left}
      </NumberText>
    </AppText>
  );
}

/**
 * Shared by both kinds of order. A status that isn't listed, such as `expired` or `cancelled`,
 * gives undefined, which `ActivityCard` turns into the tone `over`. The constant is declared below
 * the cards that use it, which works because they read it only when they render.
 */
const STATUS_TONES: Record<string, CardProps['tone']> = {
  pending_payment: 'running',
  ongoing: 'running',
  success: 'success',
};

interface CardProps extends Props<GroupBuyOrder | CutOneOrder> {
  status?: string;
  tone?: 'running' | 'success';
  timeLabel: string;
  /**
   * In milliseconds. If it is undefined, the line with `timeLabel` is left out too.
   */
  time?: number;
  detailsLabel: string;
  children: React.ReactNode;
}

/**
 * Shows one picture: the first of `images`, or `image` if there is no such list. An empty list
 * stays empty, because `??` replaces only null and undefined.
 */
function ActivityCard({ order, status, tone, timeLabel, time, detailsLabel, action, onPress, children }: CardProps) {
  // The upper part and the details link call the same `onPress`. The action button is in the foot,
  // outside the large touchable, so pressing it doesn't also open the order.
  return (
    <Card style={styles.card}>
      <Touchable onPress={onPress}>
        <View style={styles.order}>
          <View style={styles.picture}>
            <DrProductImageCarousel
              uris={order.images?.slice(0, 1) ?? [order.image]}
              width={IMAGE_SIZE}
              height={IMAGE_SIZE}
              fallbackUri={TALENT_PLACEHOLDER_COVER_URL}
            />
            {status && (
              <View style={styles.status}>
                <Pill small label={status} tone={tone ?? 'over'} />
              </View>
            )}
          </View>
          <View style={styles.words}>
            <AppText kind="title" numberOfLines={2}>
              {order.title}
            </AppText>
            {order.specLabel && (
              <AppText kind="small" color="textSoft" numberOfLines={1}>
                {order.specLabel}
              </AppText>
            )}
            <View style={styles.facts}>
              <AppText selectable kind="caption" color="textFaint" style={styles.digits}>
                订单号：{order.id}
              </AppText>
              {time !== undefined && (
                <AppText kind="caption" color="textFaint" style={styles.digits}>
                  {timeLabel}：{formatDateTimeMs(time)}
                </AppText>
              )}
            </View>
            <Amount
              size="m"
              value={order.currentPrice}
              formerPrice={order.originalPrice}
              decimals="shortest"
              color="accentText"
            />
            {children}
          </View>
        </View>
      </Touchable>
      <View style={styles.foot}>
        <Touchable accessibilityLabel={detailsLabel} style={styles.more} onPress={onPress}>
          <AppText kind="small" color="textSoft">
            {detailsLabel}
          </AppText>
          <Icon name="xyoujiantou" size={16} color="textSoft" />
        </Touchable>
        {action && <Button kind="outline" size="small" {...action} />}
      </View>
    </Card>
  );
}

const IMAGE_SIZE = 100;

/**
 * The foot has a minimum height, so a card without an action button doesn't shrink below the touch
 * size. Both rows may wrap, which leaves room for long labels and large text. `tabular-nums` gives
 * all digits the same width, so numbers line up from card to card.
 */
const styles = StyleSheet.create({
  card: { padding: space.m, paddingBottom: space.s },
  order: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.m },
  picture: { overflow: 'hidden', borderRadius: radius.m },
  status: { position: 'absolute', top: 6, left: 6 },
  words: TEXT_BESIDE_IMAGE,
  facts: { marginTop: space.xs },
  digits: { fontVariant: ['tabular-nums'] },
  foot: {
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
    marginTop: space.s,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  more: { minHeight: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.xxs },
});
