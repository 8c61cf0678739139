/*
 * Calls startReveal once and checks its two outcomes: with a password just set, the card is kept
 * for the password prompt and nothing navigates; without one, no card is kept and navigation
 * happens once.
 */
import { act } from '@testing-library/react-native';

import { renderWithOutdatedProfile } from '../../../tests/renderWithOutdatedProfile';
import { useRevealWithPassword } from './useRevealWithPassword';

jest.mock('../../services/navigation/useAppNavigation');
jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/session/AuthContext');

test.each([
  ['the password was just set', true, 'card'],
  ['opens the setup if there is no password', false, undefined],
])(
  'asks for the payment password before it shows a card number: %s',
  async (_what, hasJustSetPassword, cardToReveal) => {
    // The `reveal` callback is a bare mock because no password is submitted here.
    const { result, navigate } = await renderWithOutdatedProfile(hasJustSetPassword, () =>
      useRevealWithPassword<string, string>(jest.fn()),
    );
    act(() => result.current.startReveal('card'));
    expect(result.current.cardToReveal).toBe(cardToReveal);
    expect(navigate).toHaveBeenCalledTimes(cardToReveal ? 0 : 1);
  },
);
