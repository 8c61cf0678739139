/*
 * Lists sample orders that wait to be accepted, and lets the merchant accept, reject or open them.
 * One timer ticks each second: it advances the clock that all countdowns share and, if automatic
 * scrolling is on, moves the list to the next card. Accepting goes through the sheet and rejecting
 * through a confirmation; both end in changeSampleOrder. The changed status then takes the order
 * out of the waiting list.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Button } from '../../../components/controls/Button';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { IconButton } from '../../../components/controls/IconButton';
import { Amount } from '../../../components/figures/Amount';
import { Icon } from '../../../components/icons/Icon';
import { PageScrollView } from '../../../components/page/PageScrollView';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, FILL_ROW, radius, space } from '../../../components/tokens';
import { useAutoplayControl } from '../../../hooks/useAutoplayControl';
import { presentAlert } from '../../../platform/alerts/alert';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { twoDigits } from '../../../services/formats/clock';
import type { ShopOrder } from '../../../services/navigation/routeRecords';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { AcceptSampleOrderSheet } from './AcceptSampleOrderSheet';
import { INCOMING_ORDERS } from './sampleOrders';
import { changeSampleOrder, useApplySampleChanges } from './useSampleOrders';

/** Height of a card with its margin. The list scrolls by this distance. */
const CARD_STEP = 200;
/** With less time left than this, the card is red. */
const URGENT_SECONDS = 60;

/** Adds "开" (on) or "关" (off) to the name: otherwise these chips would look like filters. */
const getSwitchLabel = (name: string, isOn: boolean) => `${name} ${isOn ? '开' : '关'}`;

/** Returns a text such as "5:00". */
const formatTime = (seconds: number): string => `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;

/** New orders, each with the time that is left to accept it. Uses sample data. */
export function OrderReceiving() {
  const navigation = useAppNavigation();
  const applyChanges = useApplySampleChanges();
  const list = useRef<ScrollViewInstance>(null);
  // The chip shows whether the user has paused the scrolling, while the tick obeys isMoving.
  const { isMoving, isPaused, toggle } = useAutoplayControl();
  const [sounds, setSounds] = useState({ 语音: true, 提示音: true });
  // Seconds since this screen was mounted. Each card subtracts them from its order's own
  // secondsLeft, so one counter serves all cards. It starts at 0 again when the screen is mounted
  // anew.
  const [seconds, setSeconds] = useState(0);
  // Index of the card that was last scrolled to automatically. It is a ref because nothing on the
  // screen displays it, so a change needs no render.
  const scrolledIndex = useRef(0);
  // The sheet is open while this is set; closing it clears the value.
  const [orderToAccept, setOrderToAccept] = useState<ShopOrder>();
  // Only the status decides: an order whose time has run out stays in the list at 0:00 and can
  // still be accepted.
  const waiting = INCOMING_ORDERS.filter((order) => applyChanges(order).status === 'pending_shipment');

  // An effect event sees the current isMoving and waiting, although the interval below is created
  // only once. A plain function captured by that effect would keep the values of the first render.
  const tick = useEffectEvent(() => {
    // This comes before the check, so the countdowns go on while scrolling is paused.
    setSeconds((before) => before + 1);
    // The check for an empty list also keeps the remainder below from dividing by 0, which would
    // turn the index into NaN for good.
    if (!isMoving || waiting.length === 0) return;
    // Wraps around at the end: with three orders the index goes 1, 2, 0, and the list scrolls to
    // 200, 400 and 0. If orders have left the list, the remainder still gives a valid index: after
    // 3, with two orders left, 4 % 2 is 0.
    scrolledIndex.current = (scrolledIndex.current + 1) % waiting.length;
    list.current?.scrollTo({ y: scrolledIndex.current * CARD_STEP });
  });
  // The empty dependency list keeps one interval for the whole life of the screen; the cleanup
  // stops it on unmount.
  useEffect(() => {
    const timer = setInterval(() => tick(), 1000);
    return () => clearInterval(timer);
  }, []);

  // Has the same effect on the order as cancelling it, but doesn't show a message afterwards: the
  // card just disappears.
  const reject = async ({ orderNumber }: ShopOrder) => {
    const isSure = await showConfirm(createDialogOrigin(), '拒绝接单', `确定要拒绝订单：${orderNumber}？`, {
      yes: '确认拒绝',
      no: '取消',
      isDestructive: true,
    });
    if (isSure) changeSampleOrder(orderNumber, { status: 'cancelled' });
  };

  return (
    <Screen
      scroll={false}
      header={
        <ScreenHeader
          sample
          title="接单中心"
          right={<IconButton name="xshezhi" label="设置" onPress={() => presentAlert('设置', '接单设置功能开发中')} />}
        />
      }
    >
      <View style={styles.head}>
        <ChipRow>
          {(['语音', '提示音'] as const).map((name) => (
            <Chip
              key={name}
              label={getSwitchLabel(name, sounds[name])}
              selected={sounds[name]}
              onPress={() => setSounds({ ...sounds, [name]: !sounds[name] })}
            />
          ))}
          <Chip label={getSwitchLabel('自动滚动', !isPaused)} selected={!isPaused} onPress={toggle} />
        </ChipRow>
      </View>
      {waiting.length === 0 ? (
        <EmptyState title="暂无待接订单" />
      ) : (
        <PageScrollView
          ref={list}
          snapToInterval={CARD_STEP}
          decelerationRate="fast"
          contentContainerStyle={styles.list}
        >
          {waiting.map((order) => (
            <IncomingOrderCard
              key={order.id}
              order={order}
              secondsLeft={Math.max(0, order.secondsLeft - seconds)}
              onAccept={() => setOrderToAccept(order)}
              onReject={() => void reject(order)}
              onOpen={() => navigation.navigate('ShopOrderDetail', { order })}
            />
          ))}
        </PageScrollView>
      )}
      <AcceptSampleOrderSheet order={orderToAccept} onClose={() => setOrderToAccept(undefined)} />
    </Screen>
  );
}

interface IncomingProps {
  order: ShopOrder;
  /**
   * Never negative, because the parent stops at 0: with 30 seconds at the start, it is still 0
   * after 45.
   */
  secondsLeft: number;
  onAccept: () => void;
  onReject: () => void;
  onOpen: () => void;
}

/**
 * Has no timer of its own. The parent renders it each second with a new secondsLeft, which also
 * switches the colours at the right moment.
 */
function IncomingOrderCard({ order, secondsLeft, onAccept, onReject, onOpen }: IncomingProps) {
  // At exactly 60 seconds the card is still normal; it turns red at 59.
  const isUrgent = secondsLeft < URGENT_SECONDS;
  const tone = isUrgent ? 'danger' : 'info';
  return (
    <Card style={[styles.card, isUrgent && styles.urgent]}>
      <View style={styles.line}>
        <AppText kind="title" numberOfLines={2} style={styles.fill}>
          {order.productName} (x{order.quantity})
        </AppText>
        <View style={[styles.time, isUrgent && styles.urgentTime]}>
          <Icon name="xliulanjilu" size={16} color={tone} strokeWidth={2} />
          <NumberText size="xs" color={tone}>
            {formatTime(secondsLeft)}
          </NumberText>
        </View>
      </View>
      <View style={[styles.line, styles.wraps]}>
        <View style={styles.next}>
          <Amount size="m" value={order.totalPrice} />
        </View>
        <AppText kind="small" color="textFaint">
          {order.orderNumber}
        </AppText>
      </View>
      <View style={[styles.line, styles.wraps]}>
        <AppText kind="small" color="textSoft" style={styles.next}>
          {order.customerName} {order.customerPhone}
        </AppText>
        <AppText kind="small" color="textFaint">
          {order.createdAt}
        </AppText>
      </View>
      <AppText kind="small" color="textSoft">
        {order.shippingAddress}
      </AppText>
      <View style={[styles.line, styles.actions]}>
        <Button size="medium" kind="outlineDanger" label="拒绝" labelSuffix={order.orderNumber} onPress={onReject} />
        <Button size="medium" kind="outline" label="详情" labelSuffix={order.orderNumber} onPress={onOpen} />
        <Button
          kind="ink"
          size="medium"
          label="接单"
          labelSuffix={order.orderNumber}
          style={styles.next}
          onPress={onAccept}
        />
      </View>
    </Card>
  );
}

/**
 * A card's minimum height plus its bottom margin makes CARD_STEP, and the list has no padding at
 * the top, so card n starts at n * CARD_STEP. Snapping and automatic scrolling rely on this, so a
 * card's content has to fit into the minimum height. The border is there in the card's own colour
 * from the start, so that turning red doesn't shift the content. The automatic top margin keeps
 * the buttons at the bottom of the card.
 */
const styles = StyleSheet.create({
  head: { gap: space.m, paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  list: { paddingHorizontal: space.l, paddingBottom: space.xxl },
  card: {
    minHeight: CARD_STEP - space.m,
    gap: space.xxs,
    marginBottom: space.m,
    paddingVertical: space.m,
    borderWidth: 1,
    borderColor: colors.card,
  },
  urgent: { borderColor: colors.danger, backgroundColor: colors.dangerSoft },
  time: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.s,
    borderRadius: radius.s,
    backgroundColor: colors.infoSoft,
  },
  // The card is red, too, so the time needs another background.
  urgentTime: { backgroundColor: colors.card },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  wraps: { flexWrap: 'wrap', rowGap: 0 },
  next: FILL_ROW,
  actions: { flexWrap: 'wrap', marginTop: 'auto' },
});
