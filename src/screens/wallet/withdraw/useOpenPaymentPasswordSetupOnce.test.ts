/*
 * Checks that an outdated profile doesn't send users who have just set a payment password to the
 * setup again, while users without one are taken there once.
 */
import { renderWithOutdatedProfile } from '../../../../tests/renderWithOutdatedProfile';
import { useOpenPaymentPasswordSetupOnce } from './useOpenPaymentPasswordSetupOnce';

jest.mock('../../../services/navigation/useAppNavigation');
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

test.each([
  ['the password was just set', true, 0],
  ['there is no password', false, 1],
])(
  'opens the payment password setup before a withdrawal only if it is needed: %s',
  async (_what, hasJustSetPassword, openedCount) => {
    // `false` means not paused, as if no withdrawal were open.
    const { navigate } = await renderWithOutdatedProfile(hasJustSetPassword, () =>
      useOpenPaymentPasswordSetupOnce(false),
    );
    expect(navigate).toHaveBeenCalledTimes(openedCount);
  },
);
