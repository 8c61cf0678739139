import { FlatList, StyleSheet } from 'react-native';

import { PersonRow } from '../../../components/lists/PersonRow';
import { Loaded } from '../../../components/page/Loaded';
import { Empty } from '../../../components/page/PageState';
import { PaleList } from '../../../components/page/Pale';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { Group } from '../../../services/people/relations';
import { usePull } from './usePull';

export function Groups({ groups }: { groups: ScreenData<Group[]> }) {
  const navigation = useAppNavigation();
  const pull = usePull(groups.reload);
  return (
    <Loaded of={groups} pale={<PaleList />}>
      {(all) => (
        <FlatList
          data={all}
          keyExtractor={({ groupId }) => groupId}
          renderItem={({ item: { groupId, name, picture, memberCount }, index }) => (
            <PersonRow
              group
              name={name}
              note={memberCount === undefined ? undefined : `${memberCount} 名成员`}
              picture={picture}
              last={index === all.length - 1}
              onPress={() => navigation.navigate('GroupChat', { groupId, groupName: name, memberCount })}
            />
          )}
          refreshControl={<PullToRefresh {...pull} />}
          ListEmptyComponent={<Empty drawing="people" title="暂无群组" />}
          contentContainerStyle={styles.content}
        />
      )}
    </Loaded>
  );
}

const styles = StyleSheet.create({ content: { flexGrow: 1, paddingVertical: space.s, paddingHorizontal: space.l } });
