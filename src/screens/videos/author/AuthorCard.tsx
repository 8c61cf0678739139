/*
 * Shows the head of an author's page: first a skeleton with the name and avatar that are already
 * known, then the loaded profile with its counts and buttons. The parent loads the profile and
 * passes it in. A follow made in the meantime is kept here and laid over that profile until a new
 * one arrives. The message button asks whether the two users are friends and then opens the chat,
 * the friend request dialog or an alert. When the dialog reports a new friend, the chat opens as
 * well.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { AuthorProfile } from '../../../api/base/videoAuthors';
import { readFlag, readNumber, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Button } from '../../../components/controls/Button';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { ErrorCard } from '../../../components/page/PageState';
import { Skeleton, SkeletonBlock } from '../../../components/page/Skeleton';
import { FILL_ROW, space, TEXT_BESIDE_IMAGE } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { ScreenData } from '../../../hooks/useScreenData';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import type { FollowChange } from '../../../services/appEvents';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';
import { checkIsFriend } from '../../../services/videos/sendFriendRequestIfNeeded';
import { useFollowActions } from '../../../services/videos/useFollowActions';
import { useOwnUuid } from '../useOwnUuid';
import { AuthorFriendRequestDialog } from './AuthorFriendRequestDialog';
import { useFriendLookup } from './useFriendLookup';

interface Props {
  /**
   * Serves both as the author's id for following and as the user id for the chat, the friend check
   * and the friend request.
   */
  uuid: string;
  /** Name and avatar from the previous screen, shown until the profile is loaded. */
  initial: { name: string; avatar: string };
  /**
   * Loaded by the parent, which can reload it too. The card must therefore expect the data to be
   * replaced at any time, not only after its own retry button.
   */
  profile: ScreenData<AuthorProfile>;
}

/** Returns the number as text, or "—" if it is unknown. */
const formatCount = (value: unknown) => String(readNumber(value) ?? '—');

/** An author's profile, with buttons to follow the author and to send a message. */
export function AuthorCard({ uuid, initial, profile }: Props) {
  const navigation = useAppNavigation();
  // Nothing in the card is hidden from signed-out users. Both buttons look at this value when they
  // are pressed and ask the user to sign in instead of acting.
  const { isLoggedIn } = useAuth();
  const isOwn = useOwnUuid() === uuid;
  /** A follow or unfollow that is newer than the loaded profile. It is ignored as soon as another profile arrives. */
  const [followUpdate, setFollowUpdate] = useState<{ change: FollowChange; shownProfile?: AuthorProfile }>();
  // The change is stored together with the profile object that is on screen at that moment,
  // because that object later tells whether the change is still the newest information. Changes
  // that concern other authors are dropped.
  const { isBusy, follow } = useFollowActions(
    (change) => change.authorUuid === uuid && setFollowUpdate({ change, shownProfile: profile.data }),
  );
  // Used for the label of the message button and to disable it during loading. The decision
  // between chat and request is left to checkIsFriend, as this list may be out of date by the time
  // of the press.
  const friends = useFriendLookup();
  const { run } = useOneAtATime();
  const [isRequestDialogOpen, setRequestDialogOpen] = useState(false);

  const { data, isLoading, failure } = profile;
  // The profiles are compared by identity, not by content. After a follow on profile A, the change
  // counts as long as data is still A. A reload that brings object B makes the comparison fail,
  // even if B holds the same values, and from then on the server's figures are shown.
  const currentUpdate = followUpdate && followUpdate.shownProfile === data ? followUpdate.change : undefined;
  // An unfollow stores false, which ?? keeps. With || the loaded true would win, and the button
  // would still say that the author is followed.
  const isFollowing = currentUpdate?.isFollowing ?? readFlag(data?.is_following);
  // || also skips empty text, so a blank nickname falls back to the name from the previous screen
  // and then to a general word. The name is thus never empty where it is used for the avatar
  // letter, the alert and the chat.
  const name = readText(data?.nickname) || initial.name || '用户';
  const avatar = readText(data?.avatar) || initial.avatar;
  const bio = readText(data?.bio);
  // Keeps the date and cuts off the time: "2024-05-01T08:30:00" becomes "2024-05-01". A missing
  // date stays an empty string, which leaves the joined entry out of the facts.
  const joined = readText(data?.joined_at).slice(0, 10);
  const gender = readText(data?.gender);
  // Unknown facts stay in the array as empty strings. They are filtered out before joining, so
  // that no separator is left over between or after the known ones.
  const facts = [gender && (gender === 'male' ? '男' : '女'), readText(data?.birthday), joined && `加入于 ${joined}`];

  // The total travels along because the list screen can't count its users until the last page is
  // loaded. A total that can't be read is left undefined, not sent as 0.
  const openRelations = (tab: 'following' | 'followers', title: string, total: unknown) =>
    navigation.navigate('VideoAuthorRelations', {
      authorUuid: uuid,
      tab,
      title,
      total: readNumber(total) ?? undefined,
    });
  // Passes the name and avatar as shown on the card, including their fallbacks, so the chat starts
  // with the same ones.
  const openChat = () => navigation.navigate('SingleChat', { userId: uuid, nickname: name, faceUrl: avatar });
  // There are three results. Undefined means that the check gave no answer, so its message is
  // shown and nothing else happens. False opens the request dialog, and true opens the chat.
  const openChatOrRequest = async (origin: DialogOrigin) => {
    const { data: isFriend, message } = await checkIsFriend(uuid);
    if (isFriend === undefined) return showAlert({ ...origin, actionName: `「${name}」` }, '提示', message ?? '');
    if (!isFriend) return setRequestDialogOpen(true);
    // The user may have left the screen while the check was running. Without this test, the chat
    // would open on top of whatever they went to.
    if (navigation.isFocused()) openChat();
  };

  // This return has to stay below all hooks, because React needs the same hooks in the same order
  // in each render, whether the profile is loading or not.
  if (isLoading) return <AuthorCardSkeleton initial={initial} isOwn={isOwn} />;
  return (
    <Card style={styles.card}>
      <View style={styles.person}>
        <Avatar uri={avatar} size={72} letter={initialLetter(name)} />
        <View style={styles.words}>
          <AppText kind="heading" numberOfLines={1}>
            {name}
          </AppText>
          {bio !== '' && (
            <AppText kind="small" numberOfLines={2}>
              {bio}
            </AppText>
          )}
          {facts.some(Boolean) && (
            <AppText kind="caption" color="textFaint">
              {facts.filter(Boolean).join(' · ')}
            </AppText>
          )}
        </View>
      </View>
      <View style={styles.counts}>
        <Count
          label="关注"
          value={data?.following_count}
          onPress={(count) => openRelations('following', '关注', count)}
        />
        <Count
          label="粉丝"
          value={currentUpdate?.followersCount ?? data?.followers_count}
          onPress={(count) => openRelations('followers', '粉丝', count)}
        />
        <Count label="视频" value={data?.videos_count} />
      </View>
      <AppText kind="small" color="textSoft" style={styles.recent}>
        近7天新增粉丝 <NumberText size="xs">{formatCount(data?.recent_followers_7d)}</NumberText>
        {' · '}近7天发布视频 <NumberText size="xs">{formatCount(data?.recent_videos_7d)}</NumberText>
      </AppText>
      {failure && <ErrorCard message={failure} onRetry={() => void profile.reload()} />}
      {!isOwn && (
        <View style={styles.actions}>
          <Button
            label={isBusy(uuid) ? '处理中...' : isFollowing ? '已关注' : '+ 关注'}
            kind={isFollowing ? 'outline' : 'primary'}
            size={isFollowing ? 'medium' : 'large'}
            busy={isBusy(uuid)}
            style={styles.action}
            onPress={() => (isLoggedIn ? void follow(uuid, !isFollowing) : askToSignIn('关注'))}
          />
          <Button
            label={friends.isLoading ? '检查中...' : friends.isFriend(uuid) ? '私信' : '私信(先加好友)'}
            kind="outline"
            size="medium"
            disabled={friends.isLoading}
            style={styles.action}
            onPress={() => (isLoggedIn ? run(openChatOrRequest) : askToSignIn('私信'))}
          />
        </View>
      )}
      <AuthorFriendRequestDialog
        userId={uuid}
        name={name}
        visible={isRequestDialogOpen}
        onClose={() => setRequestDialogOpen(false)}
        onFriendAdded={() => {
          // Not awaited, as the chat doesn't depend on the list. The reload brings the button's
          // label up to date for when the user comes back.
          void friends.reload();
          openChat();
        }}
      />
    </Card>
  );
}

/**
 * Shows the name and avatar that are already known. The buttons only appear when the profile is loaded, so that the
 * user doesn't follow somebody by mistake.
 */
const AuthorCardSkeleton = ({ initial: { name, avatar }, isOwn }: Pick<Props, 'initial'> & { isOwn: boolean }) => (
  <Card style={styles.card}>
    <View style={styles.person}>
      {name || avatar ? (
        <Avatar uri={avatar} size={72} letter={initialLetter(name)} />
      ) : (
        <SkeletonBlock width={72} height={72} borderRadius={36} />
      )}
      <View style={styles.words}>
        {name ? (
          <AppText kind="heading" numberOfLines={1}>
            {name}
          </AppText>
        ) : (
          <SkeletonBlock width={120} height={24} />
        )}
      </View>
    </View>
    <Skeleton>
      <View style={styles.counts}>
        {[1, 2, 3].map((count) => (
          <View key={count} style={[styles.count, styles.countSkeleton]}>
            <SkeletonBlock width={36} height={20} />
            <SkeletonBlock width={28} height={12} />
          </View>
        ))}
      </View>
      <View style={styles.facts}>
        <SkeletonBlock width={232} height={12} />
      </View>
      {!isOwn && (
        <View style={styles.actions}>
          {[1, 2].map((action) => (
            <View key={action} style={styles.words}>
              <SkeletonBlock width="100%" height={ACTION_HEIGHT} borderRadius={ACTION_HEIGHT / 2} />
            </View>
          ))}
        </View>
      )}
    </Skeleton>
  </Card>
);

interface CountProps {
  label: string;
  value: unknown;
  /**
   * Receives the raw value, not the formatted text, so that an unknown count isn't passed on as a
   * dash.
   */
  onPress?: (value: unknown) => void;
}

/**
 * One figure with its label. It can be pressed only if onPress is given, which is why the number
 * of videos is plain text while the other two open a list.
 */
function Count({ label, value, onPress }: CountProps) {
  // A count of 0 is shown as "0", since formatCount replaces just null and undefined. The same
  // text goes into the accessibility label, so a screen reader announces what is visible.
  const count = formatCount(value);
  const words = (
    <>
      <NumberText size="m">{count}</NumberText>
      <AppText kind="small" color="textSoft">
        {label}
      </AppText>
    </>
  );
  if (!onPress) return <View style={styles.count}>{words}</View>;
  return (
    <Touchable accessibilityLabel={`${label} ${count}`} style={styles.count} onPress={() => onPress(value)}>
      {words}
    </Touchable>
  );
}

/**
 * Shared by the real buttons and their skeletons, so that the card keeps its height when the
 * profile arrives. Half of it, 24, gives the skeletons fully rounded ends. The skeleton reads the
 * constant while rendering, when the whole module has been evaluated, so it can be declared down
 * here.
 */
const ACTION_HEIGHT = 48;

/**
 * The negative margin of "recent" takes back part of the card's gap, which moves that line closer
 * to the counts. In "action", flexBasis must follow the spread to take effect. With a basis of 112
 * each, the two buttons share a line from a width of 224 plus the gap, and wrap below that.
 */
const styles = StyleSheet.create({
  card: { gap: space.m, paddingHorizontal: space.xl, paddingBottom: space.xl },
  person: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.l, rowGap: space.s },
  words: TEXT_BESIDE_IMAGE,
  counts: { flexDirection: 'row', justifyContent: 'space-between', paddingRight: 36 },
  count: { minWidth: 44, minHeight: 56, justifyContent: 'center' },
  countSkeleton: { gap: space.s },
  // Contains the skeleton of a line of text. The padding makes it as high as the text that replaces it, so that the
  // layout doesn't shift.
  facts: { paddingTop: space.s, paddingBottom: space.xl },
  recent: { marginTop: -space.s },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  action: { ...FILL_ROW, flexBasis: 112, minHeight: ACTION_HEIGHT, paddingHorizontal: space.s },
});
