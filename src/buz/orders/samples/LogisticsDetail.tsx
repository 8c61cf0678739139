/*
 * Combines the order and parcel numbers from the route parameters with a fixed list of tracking
 * steps. The steps arrive through an asynchronous loader, so a skeleton fills their place until
 * the first result is there, and pulling down runs the loader again. Track then draws one row per
 * step, with only the newest one in the colours of its status.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { CopyableText } from '../../../components/lists/CopyableText';
import { DetailRow } from '../../../components/lists/DetailRow';
import { Section } from '../../../components/lists/ListRow';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { colors, radius, space, type Color } from '../../../components/tokens';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useParams } from '../../../services/navigation/useParams';

/**
 * One step of the parcel's way. The time doubles as the React key, so two steps of a parcel must
 * not share the same time. The status is matched against STATUS_STYLES.
 */
interface TrackEntry {
  time: string;
  status: string;
  location: string;
  description: string;
}

/**
 * The order matters: the newest step comes first, because Track highlights index 0 and draws the
 * connecting line downwards to older steps. Nothing sorts the entries by time.
 */
const SAMPLE_TRACK: TrackEntry[] = [
  {
    time: '2025-01-21 16:42:10',
    status: '已签收',
    location: '贵阳市观山湖区',
    description: '快件已签收，签收人：本人。感谢使用，期待再次为您服务。',
  },
  {
    time: '2025-01-21 09:18:36',
    status: '派送中',
    location: '贵阳市观山湖区营业点',
    description: '快递员正在为您派送，请保持电话畅通。',
  },
  {
    time: '2025-01-20 23:05:52',
    status: '运输中',
    location: '贵阳转运中心',
    description: '快件已到达转运中心，正在发往下一站。',
  },
  {
    time: '2025-01-20 15:30:04',
    status: '已发货',
    location: '遵义市红花岗区',
    description: '商家已发货，快件已由快递公司揽收。',
  },
];

/** Icon and colours of each step. The first pattern that matches the status is used. */
const STATUS_STYLES: [word: RegExp, icon: IconName, color: Color, background: Color][] = [
  [/签收/, 'xshouhuodizhi', 'success', 'successSoft'],
  [/派送/, 'xdaishouhuo', 'cyan', 'cyanSoft'],
  [/运输|到达/, 'xshouhuodizhi', 'info', 'infoSoft'],
  [/发货/, 'xdaishouhuo', 'violet', 'violetSoft'],
  [/^/, 'xshouhuodizhi', 'textSoft', 'sunken'],
];
/**
 * Text colour and background, in the same order as the last two items of a STATUS_STYLES row, so
 * that either pair can be destructured in the same way.
 */
const PAST_STEP_COLORS = ['textSoft', 'sunken'] as const;

/**
 * Takes a second, like a slow request, and then returns the same array each time.
 */
async function loadSampleTrack(): Promise<TrackEntry[]> {
  await new Promise((resolve) => setTimeout(resolve, 1000));
  return SAMPLE_TRACK;
}

/** Shows where a parcel is. The tracking number comes from the order, but the steps are sample data. */
export function LogisticsDetail() {
  const { orderNumber, logisticsCompany, logisticsNumber } = useParams('LogisticsDetail');
  const { data: track, reload } = useLatestResult('track', loadSampleTrack);
  return (
    <Screen
      header={<ScreenHeader sample title="物流详情" />}
      refreshControl={<PullToRefresh refreshing={false} onRefresh={reload} />}
    >
      <Section>
        <DetailRow label="订单号" value={orderNumber} />
        <DetailRow label="物流公司" value={logisticsCompany} />
        <DetailRow
          label="物流单号"
          value={
            <CopyableText value={logisticsNumber} copiedMessage="物流单号已复制到剪贴板" emptyMessage="暂无物流单号" />
          }
        />
      </Section>
      {track ? <Track entries={track} /> : <ListSkeleton label="加载物流信息中..." />}
    </Screen>
  );
}

/**
 * Draws the steps from top to bottom in the order given. Each row has a column with the icon and
 * the connecting line, and beside it the texts.
 */
const Track = ({ entries }: { entries: TrackEntry[] }) => (
  <Card>
    {entries.map(({ time, status, location, description }, index) => {
      // The last pattern, /^/, matches any text, so a row is found even for an unknown status. For
      // "运输中" the third row applies: its icon goes into icon, and look becomes ['info',
      // 'infoSoft'].
      const [, icon, ...look] = STATUS_STYLES.find(([word]) => word.test(status))!;
      const isNewest = index === 0;
      // Older steps keep the icon of their status but turn grey. The line below a step follows the
      // same rule, and the last step has none: four steps are joined by three lines.
      const [color, background] = isNewest ? look : PAST_STEP_COLORS;
      return (
        <View key={time} style={styles.entry}>
          <View style={styles.way}>
            <View style={[styles.sign, { backgroundColor: colors[background] }]}>
              <Icon name={icon} size={18} color={color} />
            </View>
            {index < entries.length - 1 && (
              <View style={[styles.line, { backgroundColor: colors[isNewest ? color : 'line'] }]} />
            )}
          </View>
          <View style={styles.words}>
            <View style={styles.head}>
              <AppText strong color={isNewest ? color : 'text'}>
                {status}
              </AppText>
              <AppText kind="small" color="textSoft" style={styles.digits}>
                {time}
              </AppText>
            </View>
            <AppText kind="small" color="textSoft">
              {location}
            </AppText>
            <AppText>{description}</AppText>
          </View>
        </View>
      );
    })}
  </Card>
);

/**
 * Used for the icon's circle and as the minimum height of the heading beside it, so that the
 * status text is centred on the icon.
 */
const STEP_ICON_SIZE = 36;

/**
 * The line fills the height that the texts give the row. Its negative bottom margin lets it reach
 * into the gap above the next icon, so the steps look connected.
 */
const styles = StyleSheet.create({
  digits: { fontVariant: ['tabular-nums'] },
  entry: { flexDirection: 'row', gap: space.m, marginTop: space.m },
  way: { alignItems: 'center' },
  sign: {
    width: STEP_ICON_SIZE,
    height: STEP_ICON_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  line: { flex: 1, width: 2, marginTop: space.xs, marginBottom: -space.s },
  words: { flex: 1, paddingBottom: space.s },
  head: {
    minHeight: STEP_ICON_SIZE,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    columnGap: space.m,
  },
});
