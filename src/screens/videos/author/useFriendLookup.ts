import { useScreenData } from '../../../hooks/useScreenData';
import { loadFriends } from '../../../services/people/chatContacts';

/**
 * Loads the user's friends, so that a button can show the right label. Before an action, ask the server again: friends
 * can also be added on other screens and devices.
 */
export function useFriendLookup() {
  const { data, isLoading, reload } = useScreenData(loadFriends);
  return {
    isLoading,
    isFriend: (uuid: string) => data?.some(({ userId }) => userId === uuid) ?? false,
    reload,
  };
}
