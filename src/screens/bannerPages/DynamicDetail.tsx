/*
 * Builds a post page from route parameters, or from a sample post if there are none. The
 * parameters are converted to a Post with plain values first, so the rendering code needs no type
 * checks. Likes, favorites and added comments are state of this screen and are gone once it is
 * unmounted. The comment bar in the footer reports a sent text, which is put on top of the list,
 * and its focus starts a delayed scroll to the end of the page.
 */
import { Fragment, useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { readNumber, readText, readTexts } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { SampleTag } from '../../components/controls/Badge';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { Avatar, initialLetter } from '../../components/lists/Avatar';
import { Screen } from '../../components/page/Screen';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';
import { log } from '../../platform/log';
import type { DynamicPost } from '../../services/navigation/routeRecords';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { getPlaceholderImageUrl } from '../../services/shops/placeholderImages';
import { CommentBar } from './CommentBar';

/**
 * One entry of the comment list, for samples and the user's own comments alike. The id is the
 * React key, so it must be unique within the list. The time is finished text that is shown as it
 * is and doesn't advance.
 */
interface DynamicComment {
  id: string;
  author: string;
  avatar: string;
  content: string;
  time: string;
}

/** Time until the keyboard is open. Scrolling earlier would not reach the end of the page. */
const KEYBOARD_OPEN_MS = 300;

/** Shows a user's post with its comments. The user's own likes and comments aren't sent to the server yet. */
export function DynamicDetail() {
  const { dynamic } = useParams('DynamicDetail');
  // Derived again on each render instead of being kept in state, so new route parameters show up
  // at once. The sample replaces only a missing parameter object. If the object exists but lacks
  // fields, readPost fills the gaps and nothing is taken from the sample.
  const post = dynamic ? readPost(dynamic) : SAMPLE;
  const scrollRef = useRef<ScrollViewInstance>(null);
  // Kept in a ref because a change of the timer must not cause a render, and because the cleanup
  // has to see the latest timer, not the one from the first render.
  const scrollTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Only says whether the user's own like is added. The number is calculated when rendering: 128
  // likes become 129 after one press and 128 again after the next, so repeated presses can't add
  // up.
  const [liked, setLiked] = useState(false);
  const [favorite, setFavorite] = useState(false);
  // The samples are the starting value whichever post is shown. The heading counts this array, so
  // it starts with 2 and shows 3 after the first comment of the user.
  const [comments, setComments] = useState(SAMPLE_COMMENTS);
  // Stops a pending scroll when the screen is closed within the waiting time. The empty dependency
  // list makes the cleanup run on unmount and not after every render.
  useEffect(() => () => clearTimeout(scrollTimer.current), []);

  const handleAddComment = (content: string) => {
    // The id uses the current time in milliseconds. Its hyphen keeps it apart from the sample ids,
    // such as c1.
    const own = { id: `c-${Date.now()}`, author: '我', avatar: getPlaceholderImageUrl(8), content, time: '刚刚' };
    // Creates a new array, which React needs to notice the change and which leaves SAMPLE_COMMENTS
    // untouched. The updater function works on the latest list, so two comments added before the
    // next render are both kept.
    setComments((before) => [own, ...before]);
  };
  const scrollToEnd = () => {
    // A second focus within the waiting time restarts the wait, so there is one scroll and not
    // two. Without a pending timer this call does nothing.
    clearTimeout(scrollTimer.current);
    scrollTimer.current = setTimeout(() => scrollRef.current?.scrollToEnd({ animated: true }), KEYBOARD_OPEN_MS);
  };

  return (
    <Screen
      background="card"
      scrollRef={scrollRef}
      header={<HeaderButtons />}
      footer={<CommentBar postText={post.content} onSend={handleAddComment} onFocus={scrollToEnd} />}
    >
      <View style={styles.person}>
        <Avatar uri={post.avatar} name={post.name} letter={initialLetter(post.name)} />
        <View style={styles.words}>
          <AppText kind="title" numberOfLines={1}>
            {post.name}
          </AppText>
          <AppText kind="small" color="textFaint">
            {post.time}
          </AppText>
        </View>
        <SampleTag />
      </View>
      <AppText kind="lead" selectable>
        {post.content}
      </AppText>
      {renderPictures(post.pictures)}
      <View style={styles.actions}>
        <ActionButton
          icon="xdianzan_huaban"
          name="点赞"
          label={String(post.likes + (liked ? 1 : 0))}
          isActive={liked}
          onPress={() => setLiked(!liked)}
        />
        <ActionButton
          icon="xpingfenshoucang-"
          label={favorite ? '已收藏' : '收藏'}
          isActive={favorite}
          onPress={() => setFavorite(!favorite)}
        />
        <ActionButton icon="xa-fenxiangweifenxiang" label="分享" onPress={share} />
      </View>
      <View>
        <AppText kind="title" accessibilityRole="header">
          评论 {comments.length}
        </AppText>
        {comments.map(({ id, author, avatar, content, time }, index) => (
          <Fragment key={id}>
            {index > 0 && <View style={styles.line} />}
            <View style={styles.comment}>
              <Avatar uri={avatar} name={author} letter={initialLetter(author)} size={AVATAR_SIZE} />
              <View style={[styles.words, styles.said]}>
                <View style={styles.head}>
                  <AppText strong numberOfLines={1} style={styles.words}>
                    {author}
                  </AppText>
                  <AppText kind="small" color="textFaint">
                    {time}
                  </AppText>
                </View>
                <AppText selectable>{content}</AppText>
              </View>
            </View>
          </Fragment>
        ))}
      </View>
    </Screen>
  );
}

/**
 * Used by the button in the header and by the one below the post, so both act alike. It stands
 * outside the components because it needs none of their state.
 */
const share = () => log.info('share dynamic');

function HeaderButtons() {
  // The buttons get the height of the status bar as extra padding, as they would otherwise lie
  // under it.
  const { top } = useSafeAreaInsets();
  const { goBack } = useAppNavigation('MainTabs');
  return (
    <View style={[styles.bar, { paddingTop: top + space.s }]}>
      <IconButton
        name="xfanhui"
        size={20}
        label="返回"
        visibleSize={BUTTON_SIZE}
        style={styles.disc}
        onPress={goBack}
      />
      <IconButton
        name="xa-fenxiangweifenxiang"
        size={20}
        label="分享动态"
        visibleSize={BUTTON_SIZE}
        style={styles.disc}
        onPress={share}
      />
    </View>
  );
}

/**
 * Chooses the layout by the number of pictures: none gives no element at all, one fills the width
 * at a ratio of 4 to 3, and more become squares in two columns. With three pictures, the last one
 * stands alone on the left of the second row.
 */
function renderPictures(pictures: string[]) {
  if (pictures.length === 0) return null;
  if (pictures.length === 1) return <Picture uri={pictures[0]} style={styles.single} />;
  return (
    <View style={styles.pictures}>
      {pictures.map((uri, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- the same image may occur twice
        <View key={index} style={styles.half}>
          <Picture uri={uri} style={styles.square} />
        </View>
      ))}
    </View>
  );
}

interface ActionProps {
  icon: IconName;
  /** Name of the action for screen readers, needed if the label is only a number. */
  name?: string;
  label: string;
  /**
   * Left out for an action that can't be switched on, such as sharing. Then aria-pressed is
   * undefined, so screen readers don't present the button as a toggle.
   */
  isActive?: boolean;
  onPress: () => void;
}

/**
 * With the name 点赞 and the label 128, a screen reader gets "点赞，128". Without a name, the visible
 * label is enough. The active state changes the color, the filling of the icon and the weight of
 * the text together.
 */
const ActionButton = ({ icon, name, label, isActive, onPress }: ActionProps) => (
  <Touchable
    accessibilityLabel={name ? `${name}，${label}` : label}
    aria-pressed={isActive}
    style={styles.action}
    onPress={onPress}
  >
    <Icon name={icon} size={22} color={isActive ? 'accent' : 'textSoft'} filled={isActive} />
    <AppText strong={isActive} color={isActive ? 'accentText' : 'textSoft'}>
      {label}
    </AppText>
  </Touchable>
);

/**
 * A post after conversion. The name, content and time are strings and likes is a number, so the
 * code can add to it without a check. The list of pictures may be empty, but it must exist because
 * its length is read.
 */
interface Post {
  name: string;
  avatar?: string;
  content: string;
  pictures: string[];
  time: string;
  likes: number;
}

/**
 * Reads the route parameters. Banners on the server define them, so any field can be missing or have the wrong type.
 */
const readPost = ({ user, content, images, time, likes }: DynamicPost): Post => ({
  name: readText(user?.name),
  avatar: readText(user?.avatar),
  content: readText(content),
  pictures: readTexts(images),
  time: readText(time),
  likes: readNumber(likes) ?? 0,
});

const SAMPLE: Post = {
  name: '唐果',
  avatar: getPlaceholderImageUrl(1),
  content: '发现一家藏在花果街的鲜果小馆，水果都是当天从果园摘来的，推荐大家来试试。',
  pictures: [1, 2].map(getPlaceholderImageUrl),
  time: '2小时前',
  likes: 128,
};

const SAMPLE_COMMENTS: DynamicComment[] = [
  { id: 'c1', author: '许明辉', avatar: getPlaceholderImageUrl(3), content: '看着就新鲜，周末去！', time: '1小时前' },
  {
    id: 'c2',
    author: '何一鸣',
    avatar: getPlaceholderImageUrl(5),
    content: '上次去排了二十分钟，值得。',
    time: '30分钟前',
  },
];

/**
 * These sizes are read by the style sheet below while the module loads, so they must stay above
 * it. The components can use them from further up because they run later.
 */
const BUTTON_SIZE = 40;
/**
 * Also sets the left margin of the line between comments. Together with the gap of the row, it
 * makes the line start where the text starts and not under the avatar.
 */
const AVATAR_SIZE = 32;
/**
 * Space between pictures, half of it from each neighbor: 3 on the right of one and 3 on the left
 * of the next make 6. Padding inside cells of 50% width lets two fit in a row, where a column gap
 * would push the second to a new row.
 */
const GAP = 6;

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: space.m - space.xxs,
    paddingBottom: space.s,
  },
  disc: { width: BUTTON_SIZE, height: BUTTON_SIZE, backgroundColor: colors.background },
  person: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
  single: { aspectRatio: 4 / 3, borderRadius: 12 },
  // Each image has padding on both sides. The negative margin removes it at the outer edges.
  pictures: { flexDirection: 'row', flexWrap: 'wrap', rowGap: GAP, marginHorizontal: -GAP / 2 },
  half: { width: '50%', paddingHorizontal: GAP / 2 },
  square: { aspectRatio: 1, borderRadius: radius.s },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    paddingBottom: space.s,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
  },
  action: {
    flexGrow: 1,
    flexBasis: 72,
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
  },
  comment: { flexDirection: 'row', alignItems: 'flex-start', gap: space.m, paddingVertical: space.m },
  line: { height: 1, marginLeft: AVATAR_SIZE + space.m, backgroundColor: colors.line },
  said: { gap: space.xxs },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
