/*
 * Looks up a user by phone number and shows the result as a card, from which a friend request can
 * be written. `search` checks the number, asks the server and fills `found`; the card's button
 * opens the dialog for that user, and `handleRequestSent` reports how the request went. `phone`
 * drives the input, while `latestPhone` lets work that ends later see what has been typed since.
 * The two must stay equal, so the text is changed only through `changePhone`.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { readFlag } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { PhoneField } from '../../components/controls/PhoneField';
import { SearchButton } from '../../components/controls/SearchField';
import { Illustration } from '../../components/drawings/Illustration';
import { Avatar, initialLetter } from '../../components/lists/Avatar';
import { SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, FILL_ROW, radius, space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useOwnProfile } from '../../hooks/useOwnProfile';
import { presentAlert } from '../../platform/alerts/alert';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { isMobileNumber } from '../../services/formats/contactFormats';
import type { FriendRequestResult } from '../../services/people/friendRequests';
import { useAuth } from '../../services/session/AuthContext';
import { FriendRequestDialog } from './FriendRequestDialog';

/**
 * Holds what the card shows and what the request dialog needs, so neither depends on the input
 * once a search has succeeded.
 */
interface FoundUser {
  userId: string;
  name: string;
  picture?: string;
  /** The phone number that the user has searched for. */
  phone: string;
}

/** Finds a user by phone number, and sends a friend request. */
export function AddFriend() {
  const { isLoggedIn, isLoading } = useAuth();
  const { profile } = useOwnProfile();
  const [phone, setPhone] = useState('');
  const [found, setFound] = useState<FoundUser>();
  // Kept apart from `found`, so that closing the dialog leaves the card on the screen.
  const [isGreetingOpen, setIsGreetingOpen] = useState(false);
  const { busy, run } = useOneAtATime();
  /** The current text of the input. If it has changed, a response for the old number is ignored. */
  const latestPhone = useRef('');

  // Editing the number keeps the last card, which shows its own number. Only an emptied input
  // removes it.
  const changePhone = (text: string) => {
    latestPhone.current = text;
    setPhone(text);
    if (text === '') setFound(undefined);
  };
  const search = async (dialogOrigin: DialogOrigin) => {
    if (phone === '') return presentAlert('提示', '请输入手机号');
    if (!isMobileNumber(phone)) return presentAlert('提示', '请输入正确的手机号格式');
    const origin = { ...dialogOrigin, actionName: phone };
    // The old card goes before the request starts, so a failed search can't leave the previous
    // person under the new number.
    setFound(undefined);
    const { success, data, message } = await apiService.searchUser({ phone });
    // `phone` keeps the value of the render that started the search, while the ref moves on. If
    // 13800000002 was sent and the last digit was changed to 3 meanwhile, the response is dropped
    // without an alert.
    if (latestPhone.current !== phone) return;
    // A successful response without data counts as a user who wasn't found.
    if (!success || !data) return showAlert(origin, '搜索失败', message || '未找到该用户');
    // A missing or null flag means that the search is allowed. `??` replaces nothing else, so 0
    // and '0' still reach `readFlag` and block the result.
    if (!readFlag(data.allowPhoneSearch ?? true))
      return showAlert(origin, '提示', '该用户不允许通过手机号搜索添加好友');
    setFound({ userId: data.uuid, name: data.nickname || '用户', picture: data.avatar, phone });
  };
  // A result with another status is reported in its own words and leaves the input and the card as
  // they are.
  const handleRequestSent = (origin: DialogOrigin, { outcome, hasOtherStatus, message }: FriendRequestResult) => {
    if (hasOtherStatus) return showAlert(origin, '提示', message || '操作成功');
    const words = outcome === 'added' ? '添加好友成功' : `已向 ${found?.name} 发送好友申请，等待对方处理`;
    // Keep the text if the user is already searching for somebody else.
    const clear = () => latestPhone.current === found?.phone && changePhone('');
    // The texts are compared when the button is pressed, not when the alert opens, so typing in
    // between is respected. Clearing the input also removes the card.
    showAlert(origin, '提示', words, [{ text: '确定', onPress: clear }]);
  };

  const header = <ScreenHeader transparent title="添加好友" />;
  // The hooks above must run in every render, so this return comes after them. While the login
  // state is still loading, only the header is shown, so signed-in users don't see the request to
  // log in.
  if (!isLoggedIn) {
    return (
      <Screen background="card" header={header}>
        {!isLoading && <SignedOutState title="登录后添加好友" />}
      </Screen>
    );
  }
  // The hint is left out during a search, as `found` is empty then too and the hint would appear
  // for a moment before the result.
  return (
    <Screen background="card" header={header}>
      <View style={styles.search}>
        <View style={styles.field}>
          <PhoneField
            value={phone}
            returnKeyType="search"
            onChangeText={changePhone}
            onSubmitEditing={() => void run(search)}
          />
        </View>
        <SearchButton busy={busy} disabled={phone === ''} style={styles.go} onPress={() => void run(search)} />
      </View>
      {found ? (
        <View style={styles.found}>
          <Avatar uri={found.picture} size={96} letter={initialLetter(found.name)} />
          <AppText kind="display" center numberOfLines={1} style={styles.name}>
            {found.name}
          </AppText>
          <AppText color="textSoft">手机号: {found.phone}</AppText>
          <Button icon="invite" label="添加" style={styles.add} onPress={() => setIsGreetingOpen(true)} />
        </View>
      ) : (
        !busy && (
          <View style={styles.hint}>
            <Illustration name="people" width={300} />
            <AppText color="textSoft">输入手机号搜索好友</AppText>
          </View>
        )
      )}
      <FriendRequestDialog
        user={isGreetingOpen ? found : undefined}
        placeholder="请输入打招呼文字，让对方更好地了解你"
        defaultMessage={profile?.nickname ? `我是${profile.nickname}，想添加您为好友` : '您好，想添加您为好友'}
        onClose={() => setIsGreetingOpen(false)}
        onSent={handleRequestSent}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  search: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.s },
  field: { ...FILL_ROW, flexBasis: 140 },
  // Same height as the input next to it.
  go: { minHeight: 52 },
  found: {
    alignItems: 'center',
    padding: space.xl,
    paddingTop: space.xxl,
    borderRadius: radius.xl,
    backgroundColor: colors.background,
  },
  name: { maxWidth: '100%', marginTop: space.m },
  add: { alignSelf: 'stretch', marginTop: space.xl },
  hint: { alignItems: 'center', gap: space.xl, paddingTop: space.xxxl },
});
