/*
 * Draws one user of a relation list with tags for the follow state, a message button and a follow
 * button. Pressing the user opens their details. The row keeps no copy of the follow or friend
 * state: it reports presses and new friends to its parent and shows what comes back through the
 * props. Messaging is handled here, with a service call that either finds an existing friendship
 * or asks for one.
 */
import { StyleSheet, View } from 'react-native';

import type { AuthorRelationItem } from '../../../api/base/videoAuthors';
import { readFlag, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { colors, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';
import { sendFriendRequestIfNeeded } from '../../../services/videos/sendFriendRequestIfNeeded';

interface Props {
  person: AuthorRelationItem;
  /**
   * Decides how the message button looks. Pressing it takes the same path for friends and
   * strangers, since the service's answer counts, not this value.
   */
  isFriend: boolean;
  /** Whether a request to follow or unfollow this user is running. */
  isFollowPending: boolean;
  /**
   * The row doesn't say whether to follow or unfollow. The parent works that out from the person's
   * current state.
   */
  onFollow: () => void;
  /**
   * Gives the parent the chance to load the friends again, which then changes isFriend and the
   * button's label.
   */
  onFriendAdded: () => void;
}

/**
 * One user in a list of followers or followed users. On narrow screens, the buttons wrap below the name, so that there
 * is room for it.
 */
export function FollowRelationRow({ person, isFriend, isFollowPending, onFollow, onFriendAdded }: Props) {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const { busy, run } = useOneAtATime();
  const userId = readText(person.user_uuid);
  // Kept apart from the name below, which may be the general word for a user. The details screen
  // gets this original value, so the substitute isn't handed on as a real nickname.
  const nickname = readText(person.nickname);
  const name = nickname || '用户';
  const faceUrl = readText(person.avatar);
  const isFollowing = readFlag(person.is_following);

  // Without a result it stops, with no alert from here. The outcome 'friend' leads to the chat.
  // Any other outcome ends in an alert, and 'added' informs the parent before that.
  const openChatOrRequest = async (origin: DialogOrigin) => {
    const requestOrigin = { ...origin, actionName: `「${name}」` };
    const result = await sendFriendRequestIfNeeded(requestOrigin, userId, '添加失败');
    if (!result) return;
    if (result.outcome === 'friend') {
      // The answer can arrive after the user has left the list, and the chat must not cover
      // another screen then.
      if (navigation.isFocused()) navigation.navigate('SingleChat', { userId, nickname: name, faceUrl });
      return;
    }
    // A new friend doesn't open the chat by itself here. The alert follows, and the next press of
    // the button leads on.
    if (result.outcome === 'added') onFriendAdded();
    // || also replaces an empty message, so that the alert has a text in any case.
    showAlert(requestOrigin, '提示', result.message || '好友申请已发送');
  };

  // The person and the buttons are separate touch areas side by side. Nesting the buttons in the
  // first one would mix their presses with opening the details.
  return (
    <View style={styles.row}>
      <Touchable
        accessibilityLabel={name}
        style={styles.person}
        onPress={() =>
          navigation.navigate('FriendDetail', { userId, initialNickname: nickname, initialAvatar: faceUrl })
        }
      >
        <Avatar uri={faceUrl} size={44} letter={initialLetter(name)} />
        <View style={styles.words}>
          <View style={styles.tags}>
            <AppText kind="title" numberOfLines={1} style={styles.name}>
              {name}
            </AppText>
            {readFlag(person.is_mutual_follow) ? (
              <Tag tone="success" label="互关" />
            ) : (
              <>
                {isFollowing && <Tag label="已关注" />}
                {readFlag(person.is_following_me) && <Tag label="关注你" />}
              </>
            )}
          </View>
          <AppText kind="caption" color="textFaint" numberOfLines={1}>
            {`ID: ${userId.slice(0, 8)}...`}
          </AppText>
        </View>
      </Touchable>
      <View style={styles.actions}>
        <Button
          size="small"
          kind={isFriend ? 'ink' : 'quiet'}
          label={busy ? '发送中' : isFriend ? '私信' : '私信(先加好友)'}
          busy={busy}
          style={[styles.action, !isFriend && styles.stranger]}
          onPress={() => (isLoggedIn ? run(openChatOrRequest) : askToSignIn('私信'))}
        />
        <Button
          size="small"
          kind={isFollowing ? 'outline' : 'primary'}
          label={isFollowPending ? '...' : isFollowing ? '已关注' : '+关注'}
          disabled={isFollowPending}
          style={[styles.action, isFollowing && styles.followed]}
          onPress={() => (isLoggedIn ? onFollow() : askToSignIn('关注'))}
        />
      </View>
    </View>
  );
}

/**
 * The person asks for 150 and each button for at least 68, so a row needs 286 plus two gaps to
 * stay on one line, and more with longer labels. Below that the buttons wrap, and flex-end keeps
 * them on the right. The minimum width also stops the follow button from shrinking to its short
 * "..." label. Both "followed" and "stranger" come after the base style in the array, so their
 * borders win over it.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 72,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'flex-end',
    columnGap: space.s,
    rowGap: space.s,
    paddingVertical: space.s,
  },
  person: { flexGrow: 1, flexBasis: 150, flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1, gap: space.xxs },
  // If the name is long, the tags wrap to the next line.
  tags: {
    minHeight: 20,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    gap: space.xs,
  },
  name: { flexShrink: 1 },
  actions: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.s },
  action: { minWidth: 68 },
  followed: { borderWidth: 0, backgroundColor: colors.background },
  stranger: { borderWidth: 1, borderColor: colors.accentLine },
});
