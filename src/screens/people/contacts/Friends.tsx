import { EmptyState } from '../../../components/page/PageState';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { Friend } from '../../../services/people/chatContacts';
import { People } from './People';

/** Each leads to the chat with them. */
export function Friends({ friends, words }: { friends: ScreenData<Friend[]>; words: string }) {
  const navigation = useAppNavigation();
  const addFriend = { label: '添加好友', onPress: () => navigation.navigate('AddFriend') };
  return (
    <People
      people={friends}
      words={words}
      rowOf={({ userId, name, nickname, picture }) => ({
        name,
        secondaryName: nickname === name ? undefined : nickname,
        picture,
        onPress: () => navigation.navigate('SingleChat', { userId, nickname: name, faceUrl: picture }),
      })}
      empty={<EmptyState drawing="people" title="暂无好友" action={addFriend} />}
      nobodyFound={<EmptyState drawing="nobody" title="未找到相关好友" />}
    />
  );
}
