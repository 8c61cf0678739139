import { NavigationContainer } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import type { ScreenEntry } from '../components/navigation/screen';
import { ScreenStack } from '../components/navigation/ScreenStack';
import { leaveBuz, openRoute } from '../services/navigation/openRoute';
import { rootNavigationRef } from '../services/navigation/rootNavigationRef';
import type { RouteName } from '../services/navigation/routes';
import { useAppNavigation } from '../services/navigation/useAppNavigation';
import { useInFront } from '../services/navigation/useInFront';
import { useParams } from '../services/navigation/useParams';
import { buzWith } from './Buz';
import type { ConsumerScreens } from './buzScreens';

jest.mock('./buzScreens', () => ({
  buzScreens: (consumer: ConsumerScreens) => ({
    BuzLogin: page('entrance'),
    ShopSettings: page('settings'),
    TerminalCheckout: page('checkout'),
    BuzAddress: consumer.Address,
    Login: page('entrance'),
  }),
}));

/** Tells its name, its parameters and whether people see it, and leads to where a test wants to go. */
const page = (name: string): ScreenEntry => ({
  title: name,
  component: function Page() {
    const navigation = useAppNavigation();
    const params = useParams('Buz');
    const inFront = useInFront();
    if (inFront) here = navigation;
    return inFront && <Text>{`${name} ${JSON.stringify(params)}`}</Text>;
  },
});

let here: ReturnType<typeof useAppNavigation>;

const consumer = {
  MainTabs: page('home'),
  Address: page('address'),
  Login: page('sign-in'),
  Settings: page('personal'),
} as ConsumerScreens;

beforeEach(() => {
  const screens = { ...consumer, Buz: { title: 'Buz', component: buzWith(consumer) } };
  render(
    <NavigationContainer ref={rootNavigationRef}>
      <ScreenStack screens={screens} withoutBackSwipe={[]} />
    </NavigationContainer>,
  );
});

const expectPage = (words: string) => expect(screen.getByText(new RegExp(`^${words}`))).toBeTruthy();
const enter = (target: RouteName, params?: object) => act(() => openRoute('Buz', { screen: target, params }));
const go = (way: () => void) => act(way);

test('an entry lies above the entrance, and opens once until another one is wanted', () => {
  enter('ShopSettings', { id: 1 });
  expectPage('settings {"id":1}');
  go(() => here.goBack());
  expectPage('entrance');

  go(() => openRoute('Settings'));
  enter('ShopSettings', { id: 1 });
  expectPage('entrance');
  enter('ShopSettings', { id: 2 });
  expectPage('settings {"id":2}');
  go(leaveBuz);
  expectPage('home');
  enter('ShopSettings', { id: 2 });
  expectPage('settings {"id":2}');
});

test('there is one business side, which comes back to the front as it was left', () => {
  enter('ShopSettings');
  go(() => here.navigate('Settings'));
  expectPage('personal');
  go(() => openRoute('Buz'));
  expectPage('settings');
  expect(rootNavigationRef.getRootState()?.routes.map(({ name }) => name)).toEqual(['MainTabs', 'Buz']);
});

test('what an entry names opens in place from within, and back returns', () => {
  enter('TerminalCheckout', { lines: 3 });
  go(() => here.navigate('Buz', { screen: 'ShopSettings', params: { id: 1 } }));
  expectPage('settings {"id":1}');
  go(() => here.goBack());
  expectPage('checkout {"lines":3}');
});

test('an address goes back to the open checkout, which keeps its lines', () => {
  enter('TerminalCheckout', { lines: 3 });
  go(() => here.navigate('Address'));
  expectPage('address');
  go(() => here.popTo('TerminalCheckout', { receiverPrefill: { receiver_name: '陈', mobile: '1', full_address: '' } }));
  expectPage('checkout {"lines":3,"receiverPrefill"');
  go(() => here.goBack());
  expectPage('entrance');
});

test('the sign-in comes above the business side, whose own entrance bears the same name', () => {
  enter('ShopSettings');
  go(() => here.navigate('Login'));
  expectPage('sign-in');
  go(() => here.goBack());
  expectPage('settings');
});
