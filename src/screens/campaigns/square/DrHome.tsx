/*
 * Loads three independent sets of data (totals, tutorial videos and rules) and lays them out on
 * one scrolling page. Each set goes to its own section, so they can load or fail separately, and
 * pulling down reloads them together. Pressing a video stores its address in `videoUrl`, which
 * feeds the player that stands beside the scroll view. The full rules are reached through the
 * button at the end, and also from a video that has no address.
 */
import { useState } from 'react';
import { StyleSheet, View, type ScrollViewProps } from 'react-native';

import { apiService } from '../../../api/ApiService';
import type { TalentTutorialVideo } from '../../../api/base/talentSquare';
import { readRows, readText } from '../../../api/core/fields';
import type { DarenRule } from '../../../api/help/helpCentre';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Button } from '../../../components/controls/Button';
import { SampleActivityTicker } from '../../../components/figures/SampleActivityTicker';
import { Icon } from '../../../components/icons/Icon';
import { IconWithCircle } from '../../../components/icons/IconWithCircle';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { PageScrollView } from '../../../components/page/PageScrollView';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { colors, radius, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { plainTextPreview } from '../../../services/campaigns/plainTextPreview';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { TalentTotals } from './TalentTotals';
import { TutorialPlayer, TutorialVideos } from './TutorialVideos';

/**
 * Applied after the rows are read: of nine rules the first six appear, in the server's order, and
 * the button below leads to the rest.
 */
const MAX_RULES = 6;

/**
 * `as const` keeps the literal types, so that the compiler can check each icon, circle colour and
 * background against the names the components and `colors` accept. The labels serve as keys and
 * must be unique. All three entries open `Promote` without parameters, so that screen isn't told
 * which one was pressed.
 */
const ENTRIES = [
  { icon: 'xdaren1', circleColor: 'peach', background: 'accentSoft', label: '加入达人' },
  { icon: 'xdianpu', circleColor: 'sky', background: 'infoSoft', label: '邀请商家' },
  { icon: 'xtuiguangzhuanqian', circleColor: 'mint', background: 'successSoft', label: '推荐消费者' },
] as const;

/** Overview for 达人 (users who recommend shops): statistics, how to join, tutorials and rules. */
export function DrHome({ onScroll }: Pick<ScrollViewProps, 'onScroll'>) {
  const navigation = useAppNavigation();
  // The totals pass no `whenRefused` value, unlike the two lists below, for which an empty list is
  // a meaningful answer.
  const stats = useScreenData(() => apiService.getTalentStats(), { loadWhenSignedOut: true, whenEmpty: 'failed' });
  const tutorials = useScreenData(apiService.getTalentTutorialVideos, {
    loadWhenSignedOut: true,
    whenEmpty: 'failed',
    whenRefused: [],
  });
  // An empty list isn't shown as blank space: `Rules` turns it into a single sentence.
  const rules = useScreenData(() => apiService.getDarenRules({ platform: 'life' }), {
    loadWhenSignedOut: true,
    whenEmpty: 'failed',
    whenRefused: [],
  });
  const { busy: refreshing, run } = useOneAtATime();
  // The address of the chosen video, or undefined while none is chosen. Closing the player must
  // reset it; otherwise choosing the same video again would set an equal string, and React would
  // see no change.
  const [videoUrl, setVideoUrl] = useState<string>();

  const openTalentRules = () => navigation.navigate('TalentRules');
  // A video whose `video_url` yields no text opens the rules instead, so the press still leads
  // somewhere.
  const openTutorialVideo = ({ video_url }: TalentTutorialVideo) => {
    const address = readText(video_url);
    if (address) setVideoUrl(address);
    else openTalentRules();
  };
  const refresh = () =>
    void run(async () => {
      // The reloads run side by side. `run` receives the combined promise, so the refresh
      // indicator covers the slowest of them and not just the first to finish.
      await Promise.all([stats.reload(), tutorials.reload(), rules.reload()]);
    });

  // The fragment keeps the player outside the scroll view, so it doesn't take part in the
  // scrolling content or its gaps. `scrollEventThrottle` of 16 asks for a scroll event about once
  // per frame at 60 frames per second, which `onScroll` needs in order to follow the movement
  // smoothly.
  return (
    <>
      <PageScrollView
        onScroll={onScroll}
        scrollEventThrottle={16}
        refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={refresh} />}
        style={styles.page}
        contentContainerStyle={styles.content}
      >
        <View style={styles.part}>
          <TalentTotals stats={stats} />
          <SampleActivityTicker
            lineCount={[6, 9]}
            applicationShare={0.5}
            nameColor="accentText"
            background="background"
          />
        </View>
        <View style={styles.part}>
          <AppText kind="title" accessibilityRole="header">
            快捷入口
          </AppText>
          <View style={styles.entries}>
            {ENTRIES.map(({ label, icon, circleColor, background }) => (
              <Touchable
                key={label}
                accessibilityLabel={label}
                pressEffect="shrink"
                style={[styles.entry, { backgroundColor: colors[background] }]}
                onPress={() => navigation.navigate('Promote')}
              >
                <IconWithCircle name={icon} circleColor={circleColor} size={30} />
                <AppText kind="small" strong center>
                  {label}
                </AppText>
              </Touchable>
            ))}
          </View>
        </View>
        <TutorialVideos screenData={tutorials} onOpen={openTutorialVideo} />
        <View style={styles.part}>
          <View style={styles.title}>
            <AppText kind="title" accessibilityRole="header">
              规则讲解
            </AppText>
            <AppText kind="small" color="textSoft">
              常见问题与规则说明
            </AppText>
          </View>
          <LoadableContent isPart screenData={rules} skeleton={<BlocksSkeleton heights={[72, 72, 72]} gap={space.s} />}>
            {(data) => (
              <View style={styles.rules}>
                <Rules rules={readRows(data).slice(0, MAX_RULES)} />
              </View>
            )}
          </LoadableContent>
          <Button kind="outline" label="查看完整达人规则" style={styles.all} onPress={openTalentRules} />
        </View>
      </PageScrollView>
      <TutorialPlayer address={videoUrl} onClose={() => setVideoUrl(undefined)} />
    </>
  );
}

function Rules({ rules }: { rules: DarenRule[] }) {
  // This hook must stay above the early return, because React needs the same hooks in the same
  // order on each render, whether or not there are rules.
  const navigation = useAppNavigation();
  if (rules.length === 0) return <AppText color="textSoft">暂无规则条目，可在后台添加达人规则</AppText>;
  // Returns a bare array, so the spacing between the rows comes from the `rules` style of the
  // parent. A rule without an id falls back to its position as the key.
  return rules.map((rule, index) => {
    // `map` also passes the index and the array to `readText`, so a second parameter added to that
    // function would receive the index here.
    const [title, content, category_name] = [rule.title, rule.content, rule.category_name].map(readText);
    // `||` lets an empty preview fall through, which `??` would not. A rule without content in the
    // category 佣金 shows "分类：佣金", and one without either shows the general prompt. The preview is
    // for this row alone; the detail screen gets the full `content`.
    const about = plainTextPreview(content ?? '') || (category_name ? `分类：${category_name}` : '点击查看详情');
    return (
      <Touchable
        key={rule.id ?? index}
        accessibilityLabel={title}
        pressEffect="sunken"
        style={styles.rule}
        onPress={() => navigation.navigate('TalentRulesDetail', { title, content, category_name })}
      >
        <View style={styles.words}>
          <AppText strong numberOfLines={1}>
            {title}
          </AppText>
          <AppText kind="small" color="textSoft" numberOfLines={2}>
            {about}
          </AppText>
        </View>
        <Icon name="xyoujiantou" size={18} color="textFaint" />
      </Touchable>
    );
  });
}

/**
 * `flex: 1` on `entry` gives the three shortcuts equal widths. On `words` it takes up the space
 * left by the arrow, which keeps long titles within the row so that they are cut off by
 * `numberOfLines`.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.card },
  // The padding leaves room for the round button at the bottom.
  content: { gap: space.xxl, paddingHorizontal: space.l, paddingTop: space.xs, paddingBottom: 96 },
  part: { gap: space.s },
  entries: { flexDirection: 'row', gap: space.s },
  entry: {
    flex: 1,
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.l,
    paddingHorizontal: space.xs,
    borderRadius: radius.m,
  },
  title: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
  rules: { gap: space.s },
  all: { marginTop: space.s },
  rule: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: space.m,
    paddingLeft: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  words: { flex: 1 },
});
