import { LetteredList } from '../../../components/lists/LetteredList';
import { PersonRow } from '../../../components/lists/PersonRow';
import { Loaded } from '../../../components/page/Loaded';
import { Empty } from '../../../components/page/PageState';
import { PaleList } from '../../../components/page/Pale';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { Friend } from '../../../services/people/relations';
import { isCalled } from './Friends';
import { usePull } from './usePull';

interface Props {
  blackList: ScreenData<Friend[]>;
  words: string;
}

/** Whom the user keeps away; their page lets them back in. */
export function BlackList({ blackList, words }: Props) {
  const navigation = useAppNavigation();
  const pull = usePull(blackList.reload);
  return (
    <Loaded of={blackList} pale={<PaleList />}>
      {(all) => (
        <LetteredList
          items={all.filter((person) => isCalled(person, words))}
          keyOf={({ userId }) => userId}
          nameOf={({ nickname }) => nickname}
          renderItem={({ userId, nickname, picture }, { last }) => (
            <PersonRow
              chevron
              name={nickname}
              picture={picture}
              last={last}
              onPress={() =>
                navigation.navigate('FriendDetail', { userId, initialNickname: nickname, initialAvatar: picture })
              }
            />
          )}
          refreshControl={<PullToRefresh {...pull} />}
          empty={
            all.length === 0 ? (
              <Empty drawing="tea" title="黑名单为空" />
            ) : (
              <Empty drawing="nobody" title="黑名单里没有这个人" />
            )
          }
        />
      )}
    </Loaded>
  );
}
