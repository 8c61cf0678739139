/*
 * Holds the data, the selected tab and the search text for the contact lists, and renders the list
 * of the selected tab only. As the data lives here, it survives a change of tab, and one list can
 * use another's: the address book gets the friends, and an answered request reloads the friends
 * too. The tab comes from the navigation parameters or from a press, and `choice` remembers which
 * parameter was handled last.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { meansEmptyList } from '../../../api/core/ApiResult';
import { IconButton } from '../../../components/controls/IconButton';
import { SearchField } from '../../../components/controls/SearchField';
import { Tabs } from '../../../components/controls/Tabs';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { loadBlackList, loadFriends, loadGroups } from '../../../services/people/chatContacts';
import { normalizeContactsTab, type ContactsTab } from '../../../services/people/contactsTab';
import { isPendingRequest, isReceivedRequest, loadFriendRequests } from '../../../services/people/friendRequests';
import { BlackList } from './BlackList';
import { FriendRequestRow } from './FriendRequestRow';
import { Friends } from './Friends';
import { Groups } from './Groups';
import { PhoneBook } from './PhoneBook';
import { RefreshableList } from './RefreshableList';
import { usePhoneBook } from './usePhoneBook';

/**
 * Tabs without an entry, which are groups and requests, get no search field.
 */
const SEARCH_PLACEHOLDERS: Partial<Record<ContactsTab, string>> = {
  friends: '搜索好友',
  blacklist: '搜索黑名单',
  phonebook: '搜索通讯录',
};

/** Shows friends, groups, friend requests, blocked users, and the phone's address book, each in a tab. */
export function Contacts() {
  const { activeTab } = useParams('Contacts');
  const navigation = useAppNavigation();
  // The raw parameter is kept beside the tab so that a press isn't undone. Opened with 'friends'
  // and switched to groups, the state is 'friends' and 'groups'; the parameter hasn't changed, so
  // groups stays selected until a different one arrives.
  const [choice, setChoice] = useState({ requestedTab: activeTab, tab: normalizeContactsTab(activeTab) });
  // Shared by the tabs, so the text stays when the user moves from one searchable list to another.
  const [searchText, setSearchText] = useState('');
  // A notification can open another tab while this screen is already open.
  if (activeTab && activeTab !== choice.requestedTab)
    setChoice({ requestedTab: activeTab, tab: normalizeContactsTab(activeTab) });
  // After a state update during rendering, React renders again before it shows anything, so the
  // old tab doesn't flash. The second time `requestedTab` equals `activeTab`, which ends the
  // repetition.
  const { tab } = choice;

  const friends = useScreenData(loadFriends);
  const groups = useScreenData(loadGroups);
  const requests = useScreenData(loadFriendRequests, { whenEmpty: [], whenRefused: [], isNoneYet: meansEmptyList });
  const blackList = useScreenData(loadBlackList);
  // Hooks must be called in every render, so this one is told whether its tab is selected instead
  // of being called only then.
  const phoneBook = usePhoneBook(tab === 'phonebook');

  // Requests that the user sent don't count, as somebody else has to answer them. With two open
  // requests received and one sent, the tab shows 2. The count is undefined until the requests
  // have loaded.
  const pendingCount = requests.data?.filter(
    (request) => isReceivedRequest(request) && isPendingRequest(request),
  ).length;
  const placeholder = SEARCH_PLACEHOLDERS[tab];
  // Accepting a request changes both lists. The promise ends when both reloads have ended, so the
  // caller can wait for them.
  const reloadAnswered = async () => void (await Promise.all([requests.reload(), friends.reload()]));
  const addFriend = () => navigation.navigate('AddFriend');
  return (
    <Screen
      scroll={false}
      background="card"
      header={
        <>
          <ScreenHeader
            transparent
            title="通讯录"
            right={<IconButton name="invite" label="添加好友" onPress={addFriend} />}
          />
          <Tabs
            fullWidth
            tabs={[
              { key: 'friends', label: '好友' },
              { key: 'groups', label: '群组' },
              { key: 'requests', label: '申请', count: pendingCount },
              { key: 'blacklist', label: '黑名单' },
              { key: 'phonebook', label: '电话薄' },
            ]}
            selectedKey={tab}
            onSelect={(next) => setChoice({ ...choice, tab: next })}
          />
        </>
      }
    >
      {placeholder && (
        <View style={styles.search}>
          <SearchField placeholder={placeholder} value={searchText} onChangeText={setSearchText} />
        </View>
      )}
      {tab === 'friends' && <Friends friends={friends} searchText={searchText} />}
      {tab === 'groups' && <Groups groups={groups} />}
      {tab === 'requests' && (
        <RefreshableList
          screenData={requests}
          keyOf={({ id }) => String(id)}
          renderRow={(request) => <FriendRequestRow request={request} onAnswered={reloadAnswered} />}
          empty={<EmptyState drawing="people" title="暂无好友申请" />}
        />
      )}
      {tab === 'blacklist' && <BlackList blackList={blackList} searchText={searchText} />}
      {tab === 'phonebook' && <PhoneBook {...phoneBook} friends={friends} searchText={searchText} />}
    </Screen>
  );
}

const styles = StyleSheet.create({
  search: { flexDirection: 'row', paddingVertical: space.m, paddingHorizontal: space.l },
});
