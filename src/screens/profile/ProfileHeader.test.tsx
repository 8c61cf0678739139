import { render, screen } from '@testing-library/react-native';

import { useAuth } from '../../services/session/AuthContext';
import { ProfileHeader } from './ProfileHeader';

jest.mock('../../services/session/AuthContext');

test.each([
  [{ phone: '13800000003' }, '138****0003'],
  // Users who signed in by WeChat or Apple may have no phone number.
  [null, 'Lumora用户'],
])('people of whom only %j is known, as their profile doesn’t load, have a name', (userInfo, name) => {
  jest.mocked(useAuth).mockReturnValue({ ...useAuth(), isLoggedIn: true, userInfo });
  render(<ProfileHeader hasLoadFailed openOrLogin={jest.fn()} />);
  expect(screen.getByLabelText(name)).toBeTruthy();
});
