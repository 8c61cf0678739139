import { Linking } from 'react-native';

import { openLink } from './links';

test('a number is dialled without what people write between its digits', async () => {
  const opened = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  expect(await openLink('tel:+86 (0851) 8551-2345')).toBe(true);
  expect(opened).toHaveBeenCalledWith('tel:+86085185512345');
});
