import { EmptyState } from '../../../components/page/PageState';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { Friend } from '../../../services/people/chatContacts';
import { People } from './People';

/** Whom the user keeps away; their page lets them back in. */
export function BlackList({ blackList, words }: { blackList: ScreenData<Friend[]>; words: string }) {
  const navigation = useAppNavigation();
  return (
    <People
      people={blackList}
      words={words}
      rowOf={({ userId, nickname: name, picture }) => ({
        name,
        picture,
        chevron: true,
        onPress: () => navigation.navigate('FriendDetail', { userId, initialNickname: name, initialAvatar: picture }),
      })}
      empty={<EmptyState drawing="tea" title="黑名单为空" />}
      nobodyFound={<EmptyState drawing="nobody" title="黑名单里没有这个人" />}
    />
  );
}
