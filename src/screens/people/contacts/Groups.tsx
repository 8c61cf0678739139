/*
 * Shows the user's groups in a list that can be refreshed, and opens the group chat on a press.
 */
import { PersonRow } from '../../../components/lists/PersonRow';
import { EmptyState } from '../../../components/page/PageState';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { Group } from '../../../services/people/chatContacts';
import { RefreshableList } from './RefreshableList';

/**
 * Takes no search text, so all loaded groups are listed.
 */
export function Groups({ groups }: { groups: ScreenData<Group[]> }) {
  const navigation = useAppNavigation();
  // The note is left out if the member count is unknown, as the text would otherwise contain
  // 'undefined'. A count of 0 is still shown, because only undefined is checked for.
  return (
    <RefreshableList
      screenData={groups}
      keyOf={({ groupId }) => groupId}
      renderRow={({ groupId, name, picture, memberCount }, { isLast }) => (
        <PersonRow
          isGroup
          name={name}
          note={memberCount === undefined ? undefined : `${memberCount} 名成员`}
          picture={picture}
          isLast={isLast}
          onPress={() => navigation.navigate('GroupChat', { groupId, groupName: name, memberCount })}
        />
      )}
      empty={<EmptyState drawing="people" title="暂无群组" />}
    />
  );
}
