import { LetteredList } from '../../../components/lists/LetteredList';
import { PersonRow } from '../../../components/lists/PersonRow';
import { Loaded } from '../../../components/page/Loaded';
import { Empty } from '../../../components/page/PageState';
import { PaleList } from '../../../components/page/Pale';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { Friend } from '../../../services/people/relations';
import { usePull } from './usePull';

interface Props {
  friends: ScreenData<Friend[]>;
  words: string;
}

export function Friends({ friends, words }: Props) {
  const navigation = useAppNavigation();
  const pull = usePull(friends.reload);
  return (
    <Loaded of={friends} pale={<PaleList />}>
      {(all) => (
        <LetteredList
          items={all.filter((friend) => isCalled(friend, words))}
          keyOf={({ userId }) => userId}
          nameOf={({ name }) => name}
          renderItem={({ userId, name, nickname, picture }, { last }) => (
            <PersonRow
              name={name}
              aside={nickname === name ? undefined : nickname}
              picture={picture}
              last={last}
              onPress={() => navigation.navigate('SingleChat', { userId, nickname: name, faceUrl: picture })}
            />
          )}
          refreshControl={<PullToRefresh {...pull} />}
          empty={
            words === '' ? (
              <Empty
                drawing="people"
                title="暂无好友"
                action={{ label: '添加好友', onPress: () => navigation.navigate('AddFriend') }}
              />
            ) : (
              <Empty drawing="nobody" title="未找到相关好友" />
            )
          }
        />
      )}
    </Loaded>
  );
}

/** Under the name that is shown, or the id. */
export const isCalled = ({ name, userId }: Friend, words: string): boolean =>
  words.trim() === '' || [name, userId].some((text) => text.toLowerCase().includes(words.toLowerCase()));
