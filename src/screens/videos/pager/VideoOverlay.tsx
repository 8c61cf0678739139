/*
 * Draws the author, title and action buttons over a video from one record and the `actions`
 * object, and keeps no state of its own. On each render it asks `actions` whether the video is
 * liked, saved or being contacted, and each press hands the same video or author back to
 * `actions`. What a press changes therefore shows up only when the owner of that object renders
 * again. The outer containers are `box-none`, so touches between the controls fall through to
 * whatever lies beneath, such as a tap area for pausing.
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
  video: VideoItem;
  /** Set this for the user's own videos: it hides the buttons to follow the author and to send a message. */
  isOwn: boolean;
  /**
   * Derived from the hook's return type, so a renamed or removed member fails type checking here.
   * The import is type-only: the parent has to call the hook and pass its result in.
   */
  actions: ReturnType<typeof useVideoActions>;
}

/** Lies over the lower part of a video: author, text, and buttons such as like and share. */
export function VideoOverlay({ video, isOwn, actions }: Props) {
  // On very narrow screens the words move above the buttons and the buttons form a row. The extra
  // styles come last in their arrays, because later entries override the base ones.
  const { isVeryNarrow } = useScreenSize();
  // `likes` may be empty. The like button then gets '0', because ActionButton treats an empty
  // count as no count and would show its label instead.
  const { isLiked, likes } = actions.likeOf(video);
  const isFavorite = actions.isFavorite(video);
  // The fallback also feeds the avatar letter and the accessibility label, so neither is built
  // from an empty name.
  const name = readText(video.author) || '用户';
  const title = readText(video.title);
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
            {actions.canFollow(video) && !isOwn && <FollowButton video={video} actions={actions} />}
          </View>
          {title !== '' && <Caption text={title} />}
        </View>
        <View style={[styles.column, isVeryNarrow && styles.row]}>
          <ActionButton
            icon="xdianzan_huaban"
            label="点赞"
            count={likes || '0'}
            isActive={isLiked}
            onPress={() => actions.toggleLike(video)}
          />
          <ActionButton
            icon="xshoucang"
            label={isFavorite ? '已收藏' : '收藏'}
            isActive={isFavorite}
            onPress={() => actions.toggleFavorite(video)}
          />
          <ActionButton
            icon="xa-fenxiangweifenxiang"
            label={actions.sharing ? '…' : '分享'}
            busy={actions.sharing}
            onPress={() => actions.setVideoToShare(video)}
          />
          {!isOwn && (
            <>
              <ActionButton icon="xwode" label="主页" onPress={() => actions.openAuthor(video)} />
              <ActionButton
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
 * Works with the author's id rather than the video's, so every video by the same author shows the
 * same follow state.
 */
function FollowButton({ video, actions }: Pick<Props, 'video' | 'actions'>) {
  const author = readText(video.author_uuid);
  const isFollowed = actions.isFollowed(author);
  // Checked before `isFollowed` when choosing the text. While it is true, LoadableText gets
  // undefined instead of a text and the button is disabled, so a second press can't toggle a state
  // that is still changing.
  const isPending = actions.isFollowPending(author);
  return (
    <Touchable
      accessibilityLabel={isFollowed ? '已关注' : '关注'}
      aria-busy={isPending}
      disabled={isPending}
      visibleSize={FOLLOW_BUTTON_HEIGHT}
      style={[styles.chip, isFollowed && styles.followed]}
      onPress={() => actions.toggleFollow(author)}
    >
      <LoadableText strong letters={3} color="onAccent">
        {isPending ? undefined : isFollowed ? '已关注' : '+关注'}
      </LoadableText>
    </Touchable>
  );
}

interface ActionButtonProps {
  icon: IconName;
  /**
   * Stays in the accessibility label even when a count replaces it on screen: label 点赞 with count
   * 12 is announced as "点赞，12".
   */
  label: string;
  /** Shown instead of the label, such as the number of likes. */
  count?: string;
  /**
   * Fills and recolors the icon. Leave it out for buttons without an on/off state, so that
   * `selected` stays undefined.
   */
  isActive?: boolean;
  /**
   * Disables the button and halves its opacity while an action is running.
   */
  busy?: boolean;
  onPress: () => void;
}

/**
 * The count is tested for truthiness as a string: '0' is a non-empty string and is shown, while ''
 * and undefined fall back to the label.
 */
const ActionButton = ({ icon, label, count, isActive, busy, onPress }: ActionButtonProps) => (
  <Touchable
    accessibilityLabel={count ? `${label}，${count}` : label}
    selected={isActive}
    disabled={busy}
    style={[styles.action, busy && styles.busy]}
    onPress={onPress}
  >
    <View style={styles.icon}>
      <Icon name={icon} size={32} filled={isActive} color={isActive ? 'ember' : 'onAccent'} />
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
 * Used both for the chip's style and for Touchable's `visibleSize`, so the two can't drift apart
 * when the height changes.
 */
const FOLLOW_BUTTON_HEIGHT = 32;
/** Distance to the lower edge of the screen, or to the tab bar while it is visible. */
const BOTTOM_OFFSET = 60;

/**
 * The shade reaches from 60 below the container's lower edge to 400 above it (460 - 60). `row`
 * sets `paddingBottom` besides `paddingVertical`, because the one from `column` would otherwise
 * win: a single side takes precedence over the vertical shorthand.
 */
const styles = StyleSheet.create({
  // Also covers the area behind the tab bar, which becomes visible when the bar is hidden.
  shade: { position: 'absolute', left: 0, right: 0, bottom: -BOTTOM_OFFSET, height: 460 },
  foot: {
    position: 'absolute',
    left: space.l,
    right: space.m,
    bottom: BOTTOM_OFFSET,
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: space.m,
  },
  // On very narrow screens, the buttons form a row. A column would reach the buttons at the top of the video.
  tightFoot: { bottom: space.s, flexDirection: 'column', alignItems: 'stretch', gap: space.s },
  words: { flex: 1, gap: space.m },
  above: { flexGrow: 0, flexBasis: 'auto' },
  author: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  person: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: space.m },
  face: { borderWidth: 2, borderColor: colors.onAccent, borderRadius: radius.full },
  name: { flexShrink: 1 },
  chip: {
    height: FOLLOW_BUTTON_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.full,
    backgroundColor: colors.accentText,
  },
  followed: { backgroundColor: colors.onDarkLit },
  // Dark enough to make white text readable on any video.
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
