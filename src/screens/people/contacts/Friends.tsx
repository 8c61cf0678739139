/*
 * Turns friends into rows for `UserList`, with an empty state that offers to add a friend and
 * another for a search without matches.
 */
import { EmptyState } from '../../../components/page/PageState';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { Friend } from '../../../services/people/chatContacts';
import { UserList } from './UserList';

/** Lists the user's friends. A press opens the chat. */
export function Friends({ friends, searchText }: { friends: ScreenData<Friend[]>; searchText: string }) {
  const navigation = useAppNavigation();
  const addFriend = { label: '添加好友', onPress: () => navigation.navigate('AddFriend') };
  // The nickname is added only if it differs from `name`, so a friend for whom both are the same
  // isn't shown with the name twice.
  return (
    <UserList
      users={friends}
      searchText={searchText}
      rowOf={({ userId, name, nickname, picture }) => ({
        name,
        secondaryName: nickname === name ? undefined : nickname,
        picture,
        // The chat's `nickname` parameter gets the name shown in the row.
        onPress: () => navigation.navigate('SingleChat', { userId, nickname: name, faceUrl: picture }),
      })}
      empty={<EmptyState drawing="people" title="暂无好友" action={addFriend} />}
      emptySearch={<EmptyState drawing="nobody" title="未找到相关好友" />}
    />
  );
}
