/*
 * Draws the author, the caption and the action buttons over the lower part of a film. It keeps no
 * state of its own: likes, marks, follows and pending requests are all read from `actions` while
 * rendering, and every press goes back to it. The video's fields pass through `readText` first, so
 * that fallbacks can be chosen here. On very narrow screens, the buttons move from a column beside
 * the words to a row below them.
 */
import { StyleSheet, View } from 'react-native';

import type { VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Gradient } from '../../../components/base/Gradient';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { LoadableText } from '../../../components/page/LoadableText';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { Caption } from './Caption';
import type { useVideoActions } from './useVideoActions';

interface Props {
  /**
   * Passed to most handlers in `actions` as a whole. Following is different: it works with the
   * author's id.
   */
  video: VideoItem;
  /** On their own films people are neither followed nor written to. */
  isOwn: boolean;
  /**
   * Taken from the hook's return type, so a changed or removed action shows up here as a type
   * error.
   */
  actions: ReturnType<typeof useVideoActions>;
}

/** Over the foot of a film: whose it is, what it says, and what can be done with it. */
export function Overlay({ video, isOwn, actions }: Props) {
  // Switches three styles together: the foot's direction, the growth of the words and the
  // direction of the buttons. Changing only one of them breaks the narrow layout.
  const { isVeryNarrow } = useScreenSize();
  const { isLiked, likes } = actions.likeOf(video);
  const isMarked = actions.isMarked(video);
  // The fallback is chosen before the name is used, so the visible name, the accessibility label
  // and the avatar's letter agree.
  const name = readText(video.author) || '用户';
  const title = readText(video.title);
  // `box-none` on the foot and the words lets touches on their empty areas reach the film below,
  // where a tap pauses it. The shade takes no touches at all. Without this, the lower part of the
  // film couldn't be tapped.
  return (
    <>
      <Gradient name="filmFoot" pointerEvents="none" style={styles.shade} />
      <View pointerEvents="box-none" style={[styles.foot, isVeryNarrow && styles.tightFoot]}>
        <View pointerEvents="box-none" style={[styles.words, isVeryNarrow && styles.above]}>
          <View style={styles.author}>
            <Touchable
              accessibilityLabel={`${name}的主页`}
              style={styles.person}
              onPress={() => actions.openAuthor(video)}
            >
              <View style={styles.face}>
                <Avatar uri={readText(video.avatar)} size={44} letter={initialLetter(name)} />
              </View>
              <AppText kind="title" color="onAccent" numberOfLines={1} style={styles.name}>
                {name}
              </AppText>
            </Touchable>
            {actions.canFollow(video) && !isOwn && <FollowChip video={video} actions={actions} />}
          </View>
          {title !== '' && <Caption text={title} />}
        </View>
        <View style={[styles.column, isVeryNarrow && styles.row]}>
          <Action
            icon="xdianzan_huaban"
            label="点赞"
            count={likes || '0'}
            lit={isLiked}
            onPress={() => actions.toggleLike(video)}
          />
          <Action
            icon="xshoucang"
            label={isMarked ? '已收藏' : '收藏'}
            lit={isMarked}
            onPress={() => actions.toggleMark(video)}
          />
          <Action
            icon="xa-fenxiangweifenxiang"
            label={actions.sharing ? '…' : '分享'}
            busy={actions.sharing}
            onPress={() => actions.share(video)}
          />
          {!isOwn && (
            <>
              <Action icon="xwode" label="主页" onPress={() => actions.openAuthor(video)} />
              <Action
                icon="xxiaoxi-zhihui"
                label={actions.isContacting(video) ? '...' : '私信'}
                busy={actions.isContacting(video)}
                onPress={() => actions.contact(video)}
              />
            </>
          )}
        </View>
      </View>
    </>
  );
}

/**
 * The button for following the author. The caller renders it only if `canFollow` accepts the video
 * and the video isn't the user's own, so neither is checked again here.
 */
function FollowChip({ video, actions }: Pick<Props, 'video' | 'actions'>) {
  // Both lookups below use the author's id instead of the video's, so two videos by the same
  // author show the same state.
  const author = readText(video.author_uuid);
  const followed = actions.isFollowed(author);
  // While a request is pending, the button is disabled, so a second press can't toggle the follow
  // again. It also gets no text then. Both possible texts, 已关注 and +关注, are three characters long,
  // which matches `letters`.
  const asking = actions.isAsking(author);
  return (
    <Touchable
      accessibilityLabel={followed ? '已关注' : '关注'}
      aria-busy={asking}
      disabled={asking}
      visibleSize={CHIP}
      style={[styles.chip, followed && styles.followed]}
      onPress={() => actions.toggleFollow(author)}
    >
      <LoadableText strong letters={3} color="onAccent">
        {asking ? undefined : followed ? '已关注' : '+关注'}
      </LoadableText>
    </Touchable>
  );
}

/**
 * What one button needs. `lit` and `busy` are optional because some buttons, such as 主页, have
 * neither state.
 */
interface ActionProps {
  icon: IconName;
  /**
   * Still read out when a count takes its visible place: with 点赞 and 12, the accessibility label
   * is “点赞，12”.
   */
  label: string;
  /** In the place of the label. */
  count?: string;
  /**
   * Fills and colours the icon, and also marks the button as selected for screen readers.
   */
  lit?: boolean;
  /**
   * Disables the button and dims it to half its opacity.
   */
  busy?: boolean;
  onPress: () => void;
}

/**
 * Shows the count if there is one, otherwise the label. The test is for a truthy value, so a count
 * of zero must arrive as the text '0'. That is why the like button passes `likes || '0'`: an empty
 * value would bring back the label.
 */
const Action = ({ icon, label, count, lit, busy, onPress }: ActionProps) => (
  <Touchable
    accessibilityLabel={count ? `${label}，${count}` : label}
    selected={lit}
    disabled={busy}
    style={[styles.action, busy && styles.busy]}
    onPress={onPress}
  >
    <View style={styles.icon}>
      <Icon name={icon} size={32} filled={lit} color={lit ? 'ember' : 'onAccent'} />
    </View>
    {count ? (
      <NumberText size="xs" color="onAccent">
        {count}
      </NumberText>
    ) : (
      <AppText kind="caption" strong color="onAccent">
        {label}
      </AppText>
    )}
  </Touchable>
);

/**
 * Used for both the drawn height and `visibleSize`, so that the two can't drift apart.
 */
const CHIP = 32;
/** Above the lower edge, and above the tab bar while it is there. */
const ABOVE = 60;

/**
 * The shade starts 60 below the lower edge and is 460 high, so it reaches 400 above that edge.
 * Change its height together with `ABOVE` to keep that reach. `tightFoot`, `above` and `row` come
 * after the wide styles in their arrays and override only what differs. `above` takes back the
 * growth from `flex: 1`, which would act vertically once the foot is a column.
 */
const styles = StyleSheet.create({
  // It also reaches under the tab bar, for when that has gone.
  shade: { position: 'absolute', left: 0, right: 0, bottom: -ABOVE, height: 460 },
  foot: {
    position: 'absolute',
    left: space.l,
    right: space.m,
    bottom: ABOVE,
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: space.m,
  },
  // A column would reach up to the buttons over the film.
  tightFoot: { bottom: space.s, flexDirection: 'column', alignItems: 'stretch', gap: space.s },
  words: { flex: 1, gap: space.m },
  above: { flexGrow: 0, flexBasis: 'auto' },
  author: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  person: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: space.m },
  face: { borderWidth: 2, borderColor: colors.onAccent, borderRadius: radius.full },
  name: { flexShrink: 1 },
  chip: {
    height: CHIP,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.full,
    backgroundColor: colors.accentText,
  },
  followed: { backgroundColor: colors.onDarkLit },
  // Dark enough for white words on any film.
  column: {
    gap: space.m,
    paddingTop: space.m,
    paddingHorizontal: space.xxs,
    paddingBottom: space.l,
    borderRadius: radius.full,
    backgroundColor: colors.shadeDeep,
  },
  row: {
    flexDirection: 'row',
    justifyContent: 'space-around',
    gap: 0,
    paddingVertical: space.xs,
    paddingBottom: space.xs,
  },
  action: { width: 56, flexShrink: 1, alignItems: 'center', gap: space.xxs },
  icon: { height: 44, alignItems: 'center', justifyContent: 'center' },
  busy: { opacity: 0.5 },
});
