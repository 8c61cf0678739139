import { useScreenData } from '../../../hooks/useScreenData';
import { readFriends } from '../../../services/people/relations';

/** For the words on a button. Before anything is done by them, the list is read again: friends are made elsewhere, too. */
export function useFriends() {
  const { data, coming, reload } = useScreenData(readFriends);
  return {
    checking: coming,
    has: (uuid: string) => data?.some(({ userId }) => userId === uuid) ?? false,
    reload,
  };
}
