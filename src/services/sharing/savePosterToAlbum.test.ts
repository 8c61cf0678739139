/*
 * Runs a poster through three results of saving to the album, saved, blocked or thrown, and checks
 * the title of the last alert presented.
 */
import type { ViewInstance } from 'react-native';

import { presentAlert } from '../../platform/alerts/alert';
import { saveToAlbum } from '../../platform/media/album';
import { savePosterToAlbum } from './savePosterToAlbum';

// Reports an alert as dismissed at once, since nobody taps a button here.
jest.mock('../../platform/alerts/alert', () => ({
  presentAlert: jest.fn((..._words: Parameters<typeof presentAlert>) => _words[3]?.onDismiss?.()),
}));
jest.mock('../../platform/media/captureView', () => ({ captureView: async () => 'file:///poster.png' }));
jest.mock('../../platform/media/album', () => ({ saveToAlbum: jest.fn() }));

test.each([
  ['saved', async () => 'saved' as const, '保存成功'],
  ['no permission for the album', async () => 'blocked' as const, '需要相册权限'],
  ['storage full', () => Promise.reject(new Error('磁盘已满')), '保存失败'],
])('shows whether a poster was saved: %s', async (_case, save, title) => {
  jest.mocked(saveToAlbum).mockImplementationOnce(save);
  // An empty object will do, as the capture is replaced; null would return before any alert.
  await savePosterToAlbum({} as ViewInstance, { savedText: '海报已保存到相册' });
  expect(jest.mocked(presentAlert).mock.lastCall?.[0]).toBe(title);
});
