/*
 * Draws a rider's trip from shop to customer as a map with figures and a list of delivery steps.
 * The order comes from the route params, while distance, minutes and phase come from a ride state
 * that a timer moves on. The phase picks the texts in the status card, the rider card and the
 * steps together, so they change in the same render. The map gets no props: its rider marker runs
 * in a loop of its own and doesn't follow the ride state. Places are first turned into pixel
 * points in the panel, and the lines, the markers, the names and the rider's path are laid out
 * from these same points.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { IconButton } from '../../../components/controls/IconButton';
import { Amount } from '../../../components/figures/Amount';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { DashedLine } from '../../../components/lists/DashedLine';
import { Section } from '../../../components/lists/ListRow';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, FILL_ROW, radius, space, type Color } from '../../../components/tokens';
import { useAutoplayControl } from '../../../hooks/useAutoplayControl';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { log } from '../../../platform/log';
import { hasNativeDriver } from '../../../platform/view/nativeDriver';
import type { ShopOrder } from '../../../services/navigation/routeRecords';
import { useParams } from '../../../services/navigation/useParams';
import { advanceRide, clampToMap, CUSTOMER, getMapPosition, INITIAL_RIDE, MAP_HEIGHT, RIDER, SHOP } from './riderRoute';

/** Shows the route of a rider with sample data: the server doesn't track riders yet. */
export function RiderTrack() {
  const { order } = useParams('RiderTrack');
  return (
    <Screen header={<ScreenHeader sample title="骑手轨迹" />}>
      {order ? <Track order={order} /> : <EmptyState title="订单信息不存在" />}
    </Screen>
  );
}

/**
 * Kept apart from RiderTrack so that the timer runs only while there is an order, without calling
 * hooks conditionally.
 */
function Track({ order }: { order: ShopOrder }) {
  const [{ distance, minutes, phase }, setRide] = useState(INITIAL_RIDE);
  useEffect(() => {
    // Passing advanceRide itself makes React call it with the latest ride. The effect runs once,
    // so a ride read from its closure would stay at INITIAL_RIDE and the figures would stop after
    // one step.
    const timer = setInterval(() => setRide(advanceRide), 2000);
    // Without this, the interval would go on setting state after the page is closed.
    return () => clearInterval(timer);
  }, []);

  const isDelivering = phase === 'delivering';
  // An order may have no rider yet. Then the rider card is left out, but the other cards still
  // show.
  const { riderInfo: rider } = order;
  return (
    <>
      <Card style={styles.order}>
        <View style={styles.line}>
          <AppText kind="small" color="textSoft" style={styles.fill}>
            订单号: {order.orderNumber}
          </AppText>
          <Tag label="配送中" tone="success" />
        </View>
        <AppText kind="title">{isDelivering ? '骑手正在配送中' : '骑手正在前往商家取货'}</AppText>
        <View style={styles.line}>
          <Icon name="xshouhuodizhi" size={18} color="textSoft" />
          <AppText color="textSoft" numberOfLines={2} style={styles.fill}>
            {order.shippingAddress}
          </AppText>
        </View>
      </Card>
      <RouteMap />
      <Card style={styles.figures}>
        <View style={styles.fill}>
          <AppText kind="small" color="textSoft">
            距离
          </AppText>
          <Amount size="m" unit="公里" decimals={1} value={distance} />
        </View>
        <View style={styles.fill}>
          <AppText kind="small" color="textSoft">
            预计时间
          </AppText>
          <Amount size="m" unit="分钟" value={minutes} />
        </View>
      </Card>
      {rider && (
        <Card style={[styles.line, styles.person]}>
          <Avatar letter={initialLetter(rider.name)} />
          <View style={styles.words}>
            <AppText strong>{rider.name}</AppText>
            <AppText kind="small" color="textSoft">
              {rider.phone} · {isDelivering ? '正在配送' : '前往商家取货'}
            </AppText>
          </View>
          <Button size="small" kind="outline" label="联系" onPress={() => log.info('拨打骑手电话:', rider.phone)} />
        </Card>
      )}
      <Section title="配送进度">
        <DeliveryStep isReached label="骑手已接单" time="10:10" />
        <DeliveryStep
          isReached
          label={isDelivering ? '已到达商家' : '正在前往商家'}
          time={isDelivering ? '10:15' : '配送中...'}
        />
        <DeliveryStep
          isReached={isDelivering}
          label={isDelivering ? '正在配送' : '前往客户'}
          time={isDelivering ? '配送中...' : '待配送'}
        />
        <DeliveryStep label="已送达" time="待送达" />
      </Section>
    </>
  );
}

/** An animated map with the shop, the customer and the rider. */
function RouteMap() {
  const { width: screen } = useScreenSize();
  // The width is needed as a number, because points are computed in pixels before anything is laid
  // out. A new screen width gives new points on the next render.
  const width = screen - 2 * space.l;
  // isMoving decides whether the loops run, while isPaused just picks the icon and label of the
  // button.
  const { isMoving, isPaused, toggle } = useAutoplayControl();
  /** 0 is where the rider starts, 1 is the shop, 2 is the customer. */
  const [routeProgress] = useState(() => new Animated.Value(0));
  // Scale of the disc behind the rider. Like the progress, it is created once in a state
  // initializer: a new value on a later render would restart the effect below.
  const [halo] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!isMoving) return undefined;
    const createTiming = (value: Animated.Value, toValue: number, duration: number) =>
      Animated.timing(value, {
        toValue,
        duration,
        easing: Easing.inOut(Easing.ease),
        useNativeDriver: hasNativeDriver,
      });
    // One round of the route takes 3 + 5 = 8 seconds. By default, Animated.loop resets the value
    // before a round, so the rider jumps from the customer back to the start. The halo goes from 1
    // to 1.3 and back to 1, so its rounds join without a jump.
    const loops = [
      Animated.loop(Animated.sequence([createTiming(routeProgress, 1, 3000), createTiming(routeProgress, 2, 5000)])),
      Animated.loop(Animated.sequence([createTiming(halo, 1.3, 1000), createTiming(halo, 1, 1000)])),
    ];
    for (const loop of loops) loop.start();
    // Runs when isMoving turns false and on unmount. Without it, a paused map would keep moving.
    return () => {
      for (const loop of loops) loop.stop();
    };
  }, [isMoving, routeProgress, halo]);

  // getMapPosition gives y on a map of MAP_HEIGHT, but the panel is lower, so y is scaled first:
  // half of MAP_HEIGHT becomes 130 of 260. Clamping comes after scaling, since the margin is in
  // panel pixels.
  const stops = [RIDER, SHOP, CUSTOMER].map((place) => {
    const { x, y } = getMapPosition(place, width);
    return {
      x: clampToMap(x, width, MARKER_MARGIN),
      y: clampToMap((y / MAP_HEIGHT) * MAP_PANEL_HEIGHT, MAP_PANEL_HEIGHT, MARKER_MARGIN),
    };
  });
  // The cast tells TypeScript that there are three points. Their order must stay that of the array
  // above, and it also matches the progress values 0, 1 and 2.
  const [start, shop, customer] = stops as [Point, Point, Point];
  // Gives the rider's offset on one axis. A translation moves the top left corner, so half the
  // rider's size is taken off: a stop at x = 100 gives 80, which puts the centre of the 40 wide
  // marker on the stop. The values feed transforms because the native driver can't animate left or
  // top.
  const along = (axis: keyof Point) =>
    routeProgress.interpolate({
      inputRange: [0, 1, 2],
      outputRange: stops.map((point) => point[axis] - RIDER_SIZE / 2),
    });

  // Later siblings are drawn on top of earlier ones, so the rider passes over the lines and the
  // markers, and the button comes last to stay reachable.
  return (
    <View style={[styles.panel, { width }]}>
      <RouteLine from={start} to={shop}>
        <DashedLine color="info" />
      </RouteLine>
      <RouteLine from={shop} to={customer}>
        <View style={styles.route} />
      </RouteLine>
      <PlaceMarker icon="xdianpu" color="info" at={shop} />
      <PlaceMarker icon="xwode" color="success" at={customer} />
      <Animated.View style={[styles.rider, { transform: [{ translateX: along('x') }, { translateY: along('y') }] }]}>
        <Animated.View style={[styles.halo, { transform: [{ scale: halo }] }]} />
        <View style={styles.disc}>
          <Icon name="xwaimai" size={22} color="onAccent" />
        </View>
      </Animated.View>
      <PlaceName label="商家" at={shop} />
      <PlaceName label="客户" at={customer} />
      <IconButton
        name={isPaused ? 'play' : 'xzanting'}
        label={isPaused ? '播放动画' : '停止动画'}
        style={styles.toggle}
        onPress={toggle}
      />
    </View>
  );
}

/**
 * A position in pixels from the top left corner of the panel.
 */
interface Point {
  x: number;
  y: number;
}

/**
 * Places its children in a thin box as long as the distance between two points, then turns the box
 * around its centre. From (50, 60) to (110, 140), the width is 100 and the angle about 0.93 rad.
 * If both points are equal, width and angle are 0.
 */
function RouteLine({ from, to, children }: { from: Point; to: Point; children: React.ReactNode }) {
  const width = Math.hypot(to.x - from.x, to.y - from.y);
  const rotate = `${Math.atan2(to.y - from.y, to.x - from.x)}rad`;
  // Rotation keeps the centre in place, so the unrotated box must be centred halfway between the
  // points. In the example, left is (160 - 100) / 2 = 30, and the box from 30 to 130 has its
  // centre at 80.
  const middle = { left: (from.x + to.x - width) / 2, top: (from.y + to.y - ROUTE_LINE_HEIGHT) / 2 };
  return <View style={[styles.way, { width, ...middle, transform: [{ rotate }] }]}>{children}</View>;
}

/**
 * Takes the centre of the marker, not its corner: at x = 100, the circle of 30 starts at 85.
 */
const PlaceMarker = ({ icon, color, at }: { icon: IconName; color: Color; at: Point }) => (
  <View
    style={[styles.place, { left: at.x - PLACE_SIZE / 2, top: at.y - PLACE_SIZE / 2, backgroundColor: colors[color] }]}
  >
    <Icon name={icon} size={18} color="onAccent" />
  </View>
);

/** Drawn on top of the rider, so that the name stays readable when the rider passes. */
function PlaceName({ label, at }: { label: string; at: Point }) {
  // Near the lower edge, there is no room below the marker, so the name is above it.
  const from = at.y > MAP_PANEL_HEIGHT / 2 ? -PLACE_SIZE / 2 - NAME_HEIGHT : PLACE_SIZE / 2;
  // With y = 200, the name starts at 200 - 15 - 18 = 167 and ends at 185, just where the marker
  // begins. With y = 100, it starts at 115, just below the marker.
  return (
    <View style={[styles.name, { left: at.x - NAME_WIDTH / 2, top: at.y + from }]}>
      <AppText kind="caption" strong center>
        {label}
      </AppText>
    </View>
  );
}

/**
 * Without isReached, as in the last step, the dot keeps its inactive colour and the text stays
 * soft.
 */
const DeliveryStep = ({ label, time, isReached }: { label: string; time: string; isReached?: boolean }) => (
  <View style={styles.step}>
    <View style={[styles.dot, isReached && styles.reached]} />
    <AppText strong={isReached} color={isReached ? 'text' : 'textSoft'} style={styles.fill}>
      {label}
    </AppText>
    <AppText kind="small" color="textSoft">
      {time}
    </AppText>
  </View>
);

/** Low enough that the distance and the time below the map stay visible. */
const MAP_PANEL_HEIGHT = 260;
/**
 * Must stay above MARKER_MARGIN, which reads it while the module loads and comes to 32 + 15 = 47.
 */
const PLACE_SIZE = 30;
const RIDER_SIZE = 40;
/** Minimum distance from the centre of a marker to the edge of the map. */
const MARKER_MARGIN = 32 + PLACE_SIZE / 2;
const ROUTE_LINE_HEIGHT = 3;
/**
 * The name's box has a fixed size because its position is computed from these numbers, not from
 * the measured text.
 */
const NAME_WIDTH = 40;
const NAME_HEIGHT = 18;

/**
 * The rider has no left or top, so its translation counts from the corner of the panel. The halo
 * fills the rider's box and grows to 52 pixels at scale 1.3.
 */
const styles = StyleSheet.create({
  order: { gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  person: { flexWrap: 'wrap' },
  words: { ...FILL_ROW, flexBasis: 88 },
  fill: { flex: 1 },
  figures: { flexDirection: 'row', gap: space.l },
  panel: { overflow: 'hidden', height: MAP_PANEL_HEIGHT, borderRadius: radius.l, backgroundColor: colors.infoSoft },
  place: {
    position: 'absolute',
    width: PLACE_SIZE,
    height: PLACE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  name: {
    position: 'absolute',
    width: NAME_WIDTH,
    height: NAME_HEIGHT,
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  way: { position: 'absolute', height: ROUTE_LINE_HEIGHT, justifyContent: 'center', opacity: 0.3 },
  route: { height: ROUTE_LINE_HEIGHT, backgroundColor: colors.info },
  rider: { position: 'absolute', width: RIDER_SIZE, height: RIDER_SIZE },
  disc: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 2,
    borderColor: colors.card,
    backgroundColor: colors.info,
  },
  halo: { ...StyleSheet.absoluteFill, borderRadius: radius.full, opacity: 0.3, backgroundColor: colors.info },
  toggle: { position: 'absolute', right: space.s, top: space.s, backgroundColor: colors.card },
  step: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.l },
  dot: { width: 10, height: 10, borderRadius: radius.full, backgroundColor: colors.inactiveDot },
  reached: { backgroundColor: colors.accent },
});
