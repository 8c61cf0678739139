/*
 * Shows one special offer from the route parameters, or a sample if none was passed. The
 * parameters are first turned into values of fixed types, and the type of the offer then selects
 * the badge, the colours and the button. The rest of the page depends on both the type and the
 * values: group purchases show their size and progress, sales and rushes a countdown, and parts
 * whose data is missing are left out.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { readNumber, readText, readTexts } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { SampleTag, Tag } from '../../components/controls/Badge';
import { Button } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { Countdown } from '../../components/figures/Countdown';
import { GalleryHeader } from '../../components/figures/GalleryHeader';
import { ProgressBar } from '../../components/figures/ProgressBar';
import { Icon } from '../../components/icons/Icon';
import { LightStatusBar } from '../../components/page/LightStatusBar';
import { Screen } from '../../components/page/Screen';
import { colors, MIN_TOUCH_SIZE, radius, space, type Color } from '../../components/tokens';
import type { ActivityInfo } from '../../services/navigation/routeRecords';
import { useParams } from '../../services/navigation/useParams';
import { getPlaceholderImageUrl } from '../../services/shops/placeholderImages';

interface Kind {
  label: string;
  /** Background colour of the badge and of the button. */
  color: string;
  /**
   * Falls back to 'onGold' where it is missing, as for the amber badge of a rush.
   */
  textColor?: Color;
  /**
   * Without it the page has no footer and so no button.
   */
  action?: string;
}

/**
 * The keys are the values of the type field in the route parameters. The page also compares with
 * them directly to choose between progress and countdown, so a new key here gets a badge and a
 * button but neither of these.
 */
const KINDS: Record<string, Kind> = {
  group: { label: '拼团', color: '#3b82f6', textColor: 'onAccent', action: '参与拼团' },
  sale: { label: '大甩卖', color: '#ef4444', textColor: 'onAccent', action: '立即购买' },
  rush: { label: '抢购', color: '#f59e0b', action: '立即抢购' },
};
/**
 * For a missing or unknown type. The badge stays as a grey shape without text.
 */
const OTHER_KIND: Kind = { label: '', color: '#6b7280' };

const ACTIONS = [{ icon: 'xa-fenxiangweifenxiang', label: '分享' }] as const;

/** Shows a special offer of a shop, such as a group purchase. The buttons have no function yet. */
export function ActivityDetail() {
  // The sample passes through the same reading as real parameters, so the code below handles a
  // single shape. Reading turns a missing price, group size or sales figure into 0, but leaves
  // missing participants or a missing end time as null, which hides their boxes instead of showing
  // a false 0.
  const activity = readActivity(useParams('ActivityDetail').activity ?? SAMPLE);
  const { type, groupCount, participants, endTime } = activity;
  const { label, color, textColor = 'onGold', action } = KINDS[type] ?? OTHER_KIND;
  const { top } = useSafeAreaInsets();
  // A group size of 0 also stands for a missing one. Requiring more than 0 keeps the progress from
  // being divided by zero. With 2 participants of 3, the bar stands at about 67 percent and 1
  // person is still needed; with 4 of 3, the number needed stays at 0.
  const isGroup = type === 'group' && groupCount > 0;
  return (
    <Screen
      unpadded
      title="活动详情"
      background="card"
      footer={action && <Button label={action} style={{ backgroundColor: color }} />}
    >
      <LightStatusBar />
      <GalleryHeader images={activity.images} actions={ACTIONS}>
        <View style={[styles.badge, { top: top + HEADER_HEIGHT, backgroundColor: color }]}>
          <AppText kind="button" color={textColor}>
            {label}
          </AppText>
        </View>
      </GalleryHeader>
      <View style={styles.page}>
        <View style={styles.line}>
          <AppText kind="heading" accessibilityRole="header" style={styles.title}>
            {activity.title}
          </AppText>
          <SampleTag />
        </View>
        <View style={styles.line}>
          <Amount value={activity.currentPrice} formerPrice={activity.originalPrice} size="l" decimals="shortest" />
          {isGroup && (
            <View style={styles.end}>
              <Tag label={`${groupCount}人拼`} tone="gold" />
            </View>
          )}
        </View>
        {(type === 'sale' || type === 'rush') && endTime !== null && (
          <View style={[styles.box, styles.line]}>
            <Icon name="xrili" size={20} color="textSoft" />
            <AppText color="textSoft">剩余时间</AppText>
            <View style={styles.end}>
              <Countdown endMs={endTime} label="" endedText="00:00:00" />
            </View>
          </View>
        )}
        {isGroup && participants !== null && (
          <View style={styles.box}>
            <View style={styles.line}>
              <AppText color="textSoft">拼团进度</AppText>
              <AppText strong style={styles.end}>
                {participants}/{groupCount}人
              </AppText>
            </View>
            <ProgressBar thin label="拼团进度" percent={(participants / groupCount) * 100} />
            <AppText kind="small" color="accentText">
              还差{Math.max(0, groupCount - participants)}人成团
            </AppText>
          </View>
        )}
        {activity.description !== '' && (
          <View>
            <AppText kind="title" accessibilityRole="header">
              活动详情
            </AppText>
            <AppText color="textSoft">{activity.description}</AppText>
          </View>
        )}
        <AppText kind="small" color="textFaint">
          已售 {activity.sales} 件
        </AppText>
      </View>
    </Screen>
  );
}

/**
 * Reads the route parameters. Banners on the server define them, so any field can be missing or have the wrong type.
 */
const readActivity = ({ image, images, ...activity }: ActivityInfo) => ({
  type: readText(activity.type),
  title: readText(activity.title),
  images: Array.isArray(images) ? readTexts(images) : [readText(image)],
  originalPrice: readNumber(activity.originalPrice) ?? 0,
  currentPrice: readNumber(activity.currentPrice) ?? 0,
  groupCount: readNumber(activity.groupCount) ?? 0,
  participants: readNumber(activity.participants),
  sales: readNumber(activity.sales) ?? 0,
  description: readText(activity.description),
  endTime: readNumber(activity.endTime),
});

/**
 * Has no end time, which a group purchase doesn't show anyway.
 */
const SAMPLE: ActivityInfo = {
  title: '新鲜水果拼团 3人成团',
  images: [1, 2, 3].map(getPlaceholderImageUrl),
  type: 'group',
  originalPrice: 99,
  currentPrice: 69,
  groupCount: 3,
  participants: 2,
  sales: 1234,
  description: '新鲜水果拼团活动，3人成团即可享受超值价格！',
};

/**
 * Height left free for the row of header buttons above the badge: one touch target with a gap on
 * either side. The badge adds the safe area inset to it, because the gallery reaches up behind the
 * status bar.
 */
const HEADER_HEIGHT = space.xs + MIN_TOUCH_SIZE + space.m;

/**
 * An automatic left margin in a row takes up the free space, so whatever has the end style moves
 * to the right edge. The title may shrink, which lets a long one wrap instead of pushing the tag
 * beside it out of the row.
 */
const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    left: space.l,
    minWidth: 44,
    minHeight: 28,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.full,
  },
  page: { gap: space.l, padding: space.l },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flexShrink: 1 },
  end: { marginLeft: 'auto' },
  box: { gap: space.s, padding: space.l, borderRadius: radius.m, backgroundColor: colors.background },
});
