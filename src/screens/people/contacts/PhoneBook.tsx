/*
 * Combines the phone's contacts with registered users and the friend list, and offers what is
 * possible for each contact: an SMS invitation, a friend request, or just a note that they are
 * friends. `getRowAction` decides this for a row, and `chosen` holds the contact whose request
 * dialog is open. Without a `book` there is only a skeleton or an error; a book with a `failure`
 * still shows its contacts below the error card.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { PersonRow } from '../../../components/lists/PersonRow';
import { HeaderDividerOnScroll } from '../../../components/page/HeaderDivider';
import { EmptyState, ErrorCard, ErrorState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { useResultCountAnnouncement } from '../../../hooks/useResultCountAnnouncement';
import type { ScreenData } from '../../../hooks/useScreenData';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { openAppSettings, openSmsComposer } from '../../../platform/otherApps/links';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { Friend } from '../../../services/people/chatContacts';
import type { PhoneBookItem } from '../../../services/people/phoneBook';
import { FriendRequestDialog } from '../FriendRequestDialog';
import type { PhoneBookState } from './usePhoneBook';
import { usePullToRefresh } from './usePullToRefresh';

interface Props extends PhoneBookState {
  /**
   * Tells which contacts are friends already, and is reloaded after a request.
   */
  friends: ScreenData<Friend[]>;
  searchText: string;
}

/**
 * Lists the contacts in the phone's address book. Registered ones can be added as friends, the others can be invited.
 */
export function PhoneBook({ book, failed, reload, friends, searchText }: Props) {
  const pull = usePullToRefresh(reload);
  // Set only from rows that have a `user`, which is what makes `chosen.user!` valid in the dialog
  // below.
  const [chosen, setChosen] = useState<PhoneBookItem>();
  // The contact's name is lowercased as well, so ' LI ' becomes 'li' and finds 'Lin'. An empty
  // text is part of every name, so without a search the whole book is shown.
  const wanted = searchText.trim().toLowerCase();
  // The number is compared as it is written in the phone and in its normalized form, so a search
  // can match either.
  const shown = (book?.items ?? []).filter(({ name, phone, normalizedPhone }) =>
    [name.toLowerCase(), phone, normalizedPhone].some((text) => text.includes(wanted)),
  );
  // Gets undefined instead of 0 while there is no book, so that loading isn't taken for an empty
  // result. The hook has to stay above the return below, as hooks must run in every render.
  const list = useResultCountAnnouncement(wanted, book && shown.length);
  if (!book) return failed ? <ErrorState title="没有读到通讯录" onRetry={pull.onRefresh} /> : <ListSkeleton />;

  // The order of the checks matters. A contact without a `user` can be invited even before the
  // friends have loaded, as the friend list says nothing about them; only registered contacts have
  // to wait for it.
  const getRowAction = ({ user, ...item }: PhoneBookItem) => {
    if (!user) return { action: { label: '邀请', kind: 'outline', onPress: () => void invite(item.phone) } } as const;
    // Show no button until the friends have loaded: the contact may already be a friend.
    if (!friends.data) return {};
    // Compared by user id, because the name in the phone may differ from the nickname.
    if (friends.data.some(({ userId }) => userId === user.userId)) return { statusText: '已添加' };
    return { action: { label: '添加', onPress: () => setChosen({ user, ...item }) } };
  };
  // An empty list is rendered as well, so it can still be pulled to refresh.
  return (
    <View style={styles.page}>
      {book.failure && (
        <View style={styles.failure}>
          <ErrorCard message={book.failure} onRetry={pull.onRefresh} />
        </View>
      )}
      <HeaderDividerOnScroll>
        <FlatList
          ref={list}
          data={shown}
          keyExtractor={({ id }) => id}
          keyboardShouldPersistTaps="handled"
          renderItem={({ item, index }) => (
            <PersonRow
              name={item.user?.nickname || item.name}
              note={item.phone}
              picture={item.user?.avatar}
              isLast={index === shown.length - 1}
              {...getRowAction(item)}
            />
          )}
          refreshControl={<PullToRefresh {...pull} />}
          ListEmptyComponent={<EmptyPhoneBook access={book.access} isSearch={wanted !== ''} />}
          contentContainerStyle={styles.content}
        />
      </HeaderDividerOnScroll>
      <FriendRequestDialog
        user={chosen && { userId: chosen.user!.userId, name: chosen.user!.nickname || chosen.name }}
        placeholder="请输入验证消息（选填）"
        defaultMessage="我是你的通讯录好友，想添加你为好友"
        onClose={() => setChosen(undefined)}
        onSent={(origin, { outcome }) => {
          showAlert(origin, '提示', outcome === 'added' ? '添加好友成功' : '已发送好友申请，等待对方处理');
          // If the two became friends at once, the new list turns the row's button into the note
          // that they are friends.
          void friends.reload();
        }}
      />
    </View>
  );
}

/**
 * Speaks up only if the SMS composer couldn't be opened. Whether a message is then sent isn't
 * known here.
 */
async function invite(phone: string): Promise<void> {
  const origin = { ...createDialogOrigin(), actionName: `邀请 ${phone}` };
  if (!(await openSmsComposer(phone))) showAlert(origin, '提示', '无法打开短信');
}

/** Explains why the list is empty. If the user can change that, shows a button. */
function EmptyPhoneBook({ access, isSearch }: { access: string; isSearch: boolean }) {
  // Called before the first return, although only one of the cases below needs it, to keep the
  // order of hooks the same.
  const navigation = useAppNavigation();
  // With access, the list is empty because of the search or because there are no usable contacts,
  // so no button would help.
  if (access === 'granted' || access === 'limited') {
    return <EmptyState drawing="nobody" title={isSearch ? '未找到匹配的联系人' : '通讯录为空或暂无有效手机号'} />;
  }
  // An access value other than these two finds no entry. Spreading undefined adds nothing, so
  // 'denied', for example, would show the title without a hint or a button.
  const solution = {
    blocked: {
      hint: '请在设置中开启通讯录权限，以匹配已注册好友。',
      action: { label: '去设置', onPress: openAppSettings },
    },
    unavailable: {
      hint: '这里读不到手机通讯录，可以输入手机号查找好友。',
      action: { label: '添加好友', onPress: () => navigation.navigate('AddFriend') },
    },
  }[access];
  return <EmptyState drawing="nobody" title="需要通讯录权限才能匹配好友" {...solution} />;
}

/**
 * `flexGrow` lets the content fill the height of the list even without rows, which gives the empty
 * state the whole area.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  failure: { paddingHorizontal: space.l },
  content: { flexGrow: 1, paddingHorizontal: space.l, paddingBottom: space.xxl },
});
