/*
 * Gives `UserList` the rows and the two empty states for blocked users, and passes the loaded data
 * and the search text on unchanged.
 */
import { EmptyState } from '../../../components/page/PageState';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { Friend } from '../../../services/people/chatContacts';
import { UserList } from './UserList';

/** Lists the blocked users. A press opens the user's page, where they can be unblocked. */
export function BlackList({ blackList, searchText }: { blackList: ScreenData<Friend[]>; searchText: string }) {
  const navigation = useAppNavigation();
  return (
    <UserList
      users={blackList}
      searchText={searchText}
      rowOf={({ userId, nickname: name, picture }) => ({
        name,
        picture,
        chevron: true,
        // `name` is the friend's nickname here, not the field called `name`, so the row and the
        // page it opens are given the same nickname.
        onPress: () => navigation.navigate('FriendDetail', { userId, initialNickname: name, initialAvatar: picture }),
      })}
      empty={<EmptyState drawing="tea" title="黑名单为空" />}
      emptySearch={<EmptyState drawing="nobody" title="黑名单里没有这个人" />}
    />
  );
}
