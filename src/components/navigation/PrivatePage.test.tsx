/*
 * Checks what becomes of open pages as users sign out and in, using the real session, the root
 * navigation ref and a `ScreenStack`. All four routes render the same text field, so only their
 * flags make them behave differently.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { TextInput } from 'react-native';

import { rootNavigationRef } from '../../services/navigation/rootNavigationRef';
import { AuthProvider } from '../../services/session/AuthProvider';
import { login, logout } from '../../services/session/session';
import { ScreenStack } from './ScreenStack';

function Page() {
  const [words, setWords] = useState('');
  return <TextInput accessibilityLabel="昵称" value={words} onChangeText={setWords} />;
}

const screens = {
  MainTabs: { title: '首页', component: Page, staysOnUserSwitch: true },
  Orders: { title: '订单', component: Page },
  ShopSimpleDetail: { title: '店铺', component: Page, isPublic: true },
  EditProfile: { title: '资料', component: Page },
};

const signIn = (phone: string) => act(() => login(`token of ${phone}`, { phone }));

test('reopens a private page after a sign-out only if the same user signs in again', async () => {
  render(
    <AuthProvider>
      <NavigationContainer ref={rootNavigationRef}>
        <ScreenStack screens={screens} withoutBackSwipe={[]} />
      </NavigationContainer>
    </AuthProvider>,
  );
  // Signing in comes before navigating, so each private page records this user as its owner when
  // it mounts.
  await signIn('13800000001');
  for (const name of ['Orders', 'ShopSimpleDetail', 'EditProfile'] as const)
    await act(async () => rootNavigationRef.navigate(name));
  fireEvent.changeText(screen.getByLabelText('昵称'), '小雨');

  await act(logout);
  expect(screen.queryByLabelText('昵称')).toBeNull();
  expect(screen.getByText('登录后查看')).toBeTruthy();
  await signIn('13800000001');
  // The text survived the sign-out because the page stayed mounted under the request to sign in.
  expect(screen.getByLabelText('昵称').props.value).toBe('小雨');
  expect(screen.queryByText('登录后查看')).toBeNull();

  await act(logout);
  await signIn('13800000002');
  // `Orders` and `EditProfile` belonged to the first user and are closed. `MainTabs` has
  // `staysOnUserSwitch` and the shop is public, so these two routes remain.
  expect(rootNavigationRef.getRootState()!.routes.map(({ name }) => name)).toEqual(['MainTabs', 'ShopSimpleDetail']);
  expect(screen.getByLabelText('昵称').props.value).toBe('');
});
