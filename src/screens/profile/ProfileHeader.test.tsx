import { render, screen } from '@testing-library/react-native';

import { useAuth } from '../../services/session/AuthContext';
import { ProfileHeader } from './ProfileHeader';

jest.mock('../../services/session/AuthContext');

test.each([
  [{ phone: '13800000003' }, '138****0003'],
  // Users who signed in by WeChat or Apple may have no phone number.
  [null, 'Lumora用户'],
])('shows a name for the user although their profile fails to load: %j → %s', (userInfo, name) => {
  jest.mocked(useAuth).mockReturnValue({ ...useAuth(), isLoggedIn: true, userInfo });
  render(<ProfileHeader hasLoadFailed openOrLogin={jest.fn()} />);
  expect(screen.getByLabelText(name)).toBeTruthy();
});
