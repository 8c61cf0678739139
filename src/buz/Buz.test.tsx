/*
 * Tests navigation between the consumer side and the business side, which is a second stack nested
 * in the `Buz` screen of the first. The navigation code is real, but the pages are fakes that
 * print their name, parameters and choice. The page on view stores its navigation functions in
 * `visibleScreen`; tests act through these or through the global open functions, then compare the
 * printed text.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';

import type { ScreenEntry } from '../components/navigation/lazyScreen';
import { ScreenStack } from '../components/navigation/ScreenStack';
import { useChooserScreen, useReturnChoice } from '../hooks/useChooserScreen';
import { closeBuz, openBuzScreen, openRoute, openRouteByName } from '../services/navigation/openRoute';
import { rootNavigationRef } from '../services/navigation/rootNavigationRef';
import type { RouteName } from '../services/navigation/routes';
import { useAppNavigation } from '../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useParams } from '../services/navigation/useParams';
import { createBusinessSide } from './Buz';
import type { ConsumerScreens } from './buzScreens';

// `page` is defined further down, which works because the factory uses it only when
// `createBuzScreens` is called, in `beforeEach`. `Login` prints a different name here than on the
// consumer side, so a test can tell which of the two opened.
jest.mock('./buzScreens', () => ({
  createBuzScreens: (consumer: ConsumerScreens) => ({
    BuzLogin: page('entrance'),
    ShopSettings: page('settings'),
    TerminalCheckout: page('checkout'),
    BuzAddress: consumer.Address,
    Login: page('entrance'),
  }),
}));

/**
 * Shows its name, its route parameters and the choice, but only while it is visible. Tests press its buttons through
 * `here`.
 */
const page = (name: string): ScreenEntry => ({
  title: name,
  component: function Page() {
    const navigation = useAppNavigation();
    const params = useParams('Buz');
    const isScreenVisible = useIsScreenVisible();
    const [chosen, setChosen] = useState('');
    // Both hooks run on every fake page, since hooks can't be called conditionally. A choice ends
    // up in the state of the page that asked for it, so it is lost if that page is unmounted.
    const choose = {
      Address: useChooserScreen('Address', ({ receiver_name }) => setChosen(receiver_name)),
      AddBankCard: useChooserScreen('AddBankCard', (card) => setChosen(card!.bankName)),
    };
    const { returnChoice } = useReturnChoice('Address');
    // Pages below the top one can stay mounted and render again. Without this condition, a hidden
    // page could overwrite the functions of the one on view.
    if (isScreenVisible) visibleScreen = { ...navigation, choose, answer: returnChoice };
    return isScreenVisible && <Text>{`${name} ${JSON.stringify(params)}${chosen}`}</Text>;
  },
});

let visibleScreen: ReturnType<typeof useAppNavigation> & {
  choose: Record<'Address' | 'AddBankCard', () => void>;
  answer: (choice: never) => Promise<void>;
};

const consumer = {
  MainTabs: page('home'),
  Address: page('address'),
  Login: page('sign-in'),
  Settings: page('personal'),
  AddBankCard: page('card'),
} as ConsumerScreens;

// A new business side and container for each test keep routes and handled requests from carrying
// over.
beforeEach(() => {
  const screens = { ...consumer, Buz: { title: 'Buz', component: createBusinessSide(consumer) } };
  render(
    <NavigationContainer ref={rootNavigationRef}>
      <ScreenStack screens={screens} withoutBackSwipe={[]} />
    </NavigationContainer>,
  );
});

/**
 * Matches the start of the text, so `settings` accepts any parameters, while `settings {"id":1}`
 * also checks them. `getByText` throws if no page or more than one matches.
 */
const expectPage = (words: string) => expect(screen.getByText(new RegExp(`^${words}`))).toBeTruthy();
const openInBuz = (target: RouteName, params?: object) => act(() => openRouteByName('Buz', { screen: target, params }));
const go = (way: () => void) => act(way);

test("when the user returns to the business side, doesn't reopen shop settings that they had closed", () => {
  openInBuz('ShopSettings', { id: 1 });
  expectPage('settings {"id":1}');
  go(() => visibleScreen.goBack());
  expectPage('entrance');

  // Leaves the business side mounted underneath. The next request repeats id 1, which was already
  // opened and closed, so the entrance stays. Id 2 is a different request and opens the settings.
  go(() => openRoute('Settings'));
  openInBuz('ShopSettings', { id: 1 });
  expectPage('entrance');
  openInBuz('ShopSettings', { id: 2 });
  expectPage('settings {"id":2}');
  go(closeBuz);
  expectPage('home');
  // `closeBuz` removed the business side along with its memory of handled requests, so the same id
  // 2 opens the settings again.
  openInBuz('ShopSettings', { id: 2 });
  expectPage('settings {"id":2}');
});

test("opens the shop settings from the consumer side without closing the merchant's checkout", () => {
  openInBuz('TerminalCheckout', { lines: 3 });
  go(() => openRoute('Settings'));
  // The second round repeats an identical request after the settings were closed. Unlike
  // `openInBuz` in the test above, `openBuzScreen` must open them again.
  for (let opened = 0; opened < 2; opened += 1) {
    go(() => openBuzScreen({ screen: 'ShopSettings' }));
    expectPage('settings');
    go(() => visibleScreen.goBack());
    expectPage('checkout {"lines":3}');
  }
});

test('reopens the business side on the screen that the user left', () => {
  openInBuz('ShopSettings');
  go(() => visibleScreen.navigate('Settings'));
  expectPage('personal');
  go(() => openRoute('Buz'));
  expectPage('settings');
  // Returning must reuse the existing `Buz` route and drop `Settings`. A second `Buz` on top would
  // start with fresh state and leave the old one below.
  expect(rootNavigationRef.getRootState()?.routes.map(({ name }) => name)).toEqual(['MainTabs', 'Buz']);
});

test('the back button of the shop settings returns to the checkout that opened them', () => {
  openInBuz('TerminalCheckout', { lines: 3 });
  // Here the request comes from inside the business side, so the settings must go on top of the
  // checkout rather than replace it.
  go(() => visibleScreen.navigate('Buz', { screen: 'ShopSettings', params: { initialTab: 'hours' } }));
  expectPage('settings {"initialTab":"hours"}');
  go(() => visibleScreen.goBack());
  expectPage('checkout {"lines":3}');
});

test('keeps the items of the checkout when the user returns from the address book', () => {
  openInBuz('TerminalCheckout', { lines: 3 });
  go(() => visibleScreen.navigate('Address'));
  expectPage('address');
  // The new parameters are merged into the old ones: `lines: 3` stays and `total: 36` is added.
  // Going back afterwards reaches the entrance, which shows that neither the address page nor a
  // second checkout was left behind.
  go(() => visibleScreen.popTo('TerminalCheckout', { total: 36 }));
  expectPage('checkout {"lines":3,"total":36}');
  go(() => visibleScreen.goBack());
  expectPage('entrance');
});

// The business side has its own address book, but bank cards are only added on the consumer side.
test.each([
  ['Address', 'address', { receiver_name: '陈立' }],
  ['AddBankCard', 'card', { bankName: '山城银行' }],
] as const)(
  'after the user has chosen an address or a bank card, the checkout shows it: screen %s',
  async (screen, name, choice) => {
    openInBuz('TerminalCheckout', { lines: 3 });
    go(() => visibleScreen.choose[screen]());
    expectPage(name);
    // Answering is asynchronous, so `act` is awaited to let the checkout render the choice. The
    // choice is printed right after the parameters, as in `checkout {"lines":3}陈立`.
    await act(() => visibleScreen.answer(choice as never));
    expectPage(`checkout {"lines":3}${Object.values(choice)[0]}`);
  },
);

test("opens the app's sign-in screen from the business side", () => {
  openInBuz('ShopSettings');
  // Both stacks have a `Login` screen. The expected text belongs to the consumer side's, so the
  // request must leave the nested stack.
  go(() => visibleScreen.navigate('Login'));
  expectPage('sign-in');
  go(() => visibleScreen.goBack());
  expectPage('settings');
});
