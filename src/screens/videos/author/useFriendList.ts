import { useScreenData } from '../../../hooks/useScreenData';
import { loadFriends } from '../../../services/people/chatContacts';

/**
 * Loads the user's friends for the label of a button. Check again before an action, because friends can also be added
 * on other screens and devices.
 */
export function useFriendList() {
  const { data, isLoading, reload } = useScreenData(loadFriends);
  return {
    isLoading,
    isFriend: (uuid: string) => data?.some(({ userId }) => userId === uuid) ?? false,
    reload,
  };
}
