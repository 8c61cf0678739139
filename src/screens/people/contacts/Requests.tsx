/*
 * Draws the friend requests that a screen has loaded, one row for each, and a drawing with a title
 * when there are none. The rows get the caller's callback for answers, while a pull to refresh
 * goes through the reload of the loaded data.
 */
import { FlatList, StyleSheet } from 'react-native';

import type { FriendRequest } from '../../../api/account/friends';
import { Loaded } from '../../../components/page/Loaded';
import { Empty } from '../../../components/page/PageState';
import { PaleList } from '../../../components/page/Pale';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import { RequestRow } from './RequestRow';
import { usePull } from './usePull';

interface Props {
  requests: ScreenData<FriendRequest[]>;
  /**
   * Handed to each row unchanged. This component calls requests.reload only on a pull, so it does
   * not refresh the list by itself after an answer.
   */
  onAnswered: () => Promise<void>;
}

/** Who wants to know the user, and whom the user has asked. */
export function Requests({ requests, onAnswered }: Props) {
  const pull = usePull(requests.reload);
  return (
    <Loaded of={requests} pale={<PaleList />}>
      {(all) => (
        <FlatList
          data={all}
          keyExtractor={({ id }) => String(id)}
          renderItem={({ item }) => <RequestRow request={item} onAnswered={onAnswered} />}
          refreshControl={<PullToRefresh {...pull} />}
          ListEmptyComponent={<Empty drawing="people" title="暂无好友申请" />}
          contentContainerStyle={styles.content}
        />
      )}
    </Loaded>
  );
}

const styles = StyleSheet.create({ content: { flexGrow: 1, paddingHorizontal: space.l } });
