import { useScreenData } from '../../../hooks/useScreenData';
import { loadFriends } from '../../../services/people/chatContacts';

/** For the words on a button. Before anything is done by them, the list is read again: friends are made elsewhere, too. */
export function useFriends() {
  const { data, isLoading, reload } = useScreenData(loadFriends);
  return {
    checking: isLoading,
    has: (uuid: string) => data?.some(({ userId }) => userId === uuid) ?? false,
    reload,
  };
}
