/*
 * Follows a link to WeChat and, when that fails, through the share sheet down to copied text, with
 * the native bridge, sheet and clipboard replaced. The thumbnail loader is called directly, with
 * `fetch` replaced, to see when it falls back to the default picture and which address it asks
 * for.
 */
import { presentAlert } from '../../platform/alerts/alert';
import { openShareSheet } from '../../platform/otherApps/shareSheet';
import { getWechatBridge } from '../../platform/otherApps/wechat';
import { loadShareThumbnail } from './shareThumbnail';
import { shareToWechat } from './shareToWechat';

jest.mock('../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../../platform/otherApps/shareSheet', () => ({ openShareSheet: jest.fn() }));
jest.mock('../../platform/device/clipboard', () => ({ writeToClipboard: async () => true }));
jest.mock('../../platform/otherApps/wechat', () => {
  const bridge = { registerApp: jest.fn(), isWXInstalled: jest.fn(async () => true), shareWebpage: jest.fn() };
  return { getWechatBridge: () => bridge };
});

const SHARED = {
  link: 'https://lumora.example/v/1',
  title: '一碗粉',
  text: '去尝尝',
  loadThumbnail: async () => 'Zg==',
};
const bridge = getWechatBridge() as jest.Mocked<ReturnType<typeof getWechatBridge>>;

test('opens the share sheet if WeChat refuses a link', async () => {
  expect(await shareToWechat(SHARED, 'session')).toBe(true);
  expect(bridge.shareWebpage).toHaveBeenCalledWith(SHARED.link, SHARED.title, SHARED.text, 'Zg==', 0);
  expect(openShareSheet).not.toHaveBeenCalled();

  bridge.shareWebpage.mockRejectedValueOnce(new Error('SEND_FAILED'));
  // With no sheet to open, the text is copied instead, which still counts as shared: the result is
  // true.
  jest.mocked(openShareSheet).mockResolvedValueOnce(false);
  expect(await shareToWechat(SHARED, 'timeline')).toBe(true);
  expect(openShareSheet).toHaveBeenCalledWith('去尝尝\nhttps://lumora.example/v/1', '一碗粉');
  expect(presentAlert).toHaveBeenCalledWith('提示', '分享内容已复制，粘贴给朋友即可', undefined, expect.anything());
});

test('shortens the title of a shared link to the length that WeChat accepts', async () => {
  await shareToWechat({ ...SHARED, title: `${'粉'.repeat(169)}😋${'香'.repeat(80)}` }, 'timeline');
  const [, title] = bridge.shareWebpage.mock.lastCall!;
  expect(new TextEncoder().encode(title).length).toBeLessThanOrEqual(512);
  // 169 characters of three bytes make 507 in UTF-8; the emoji, a surrogate pair, is dropped
  // whole, not halved.
  expect(title).toBe('粉'.repeat(169));
});

test('shares a link with the default picture if its own picture loads too slowly', async () => {
  jest.useFakeTimers();
  // Handed out as clones, because a body can be read only once. Its bytes 1, 2, 3 are `AQID` in
  // Base64.
  const usual = new Response(new Uint8Array([1, 2, 3]));
  const asked = jest.spyOn(globalThis, 'fetch').mockImplementation(async (address) => {
    if (String(address).includes('slow')) return new Promise(() => {});
    // One byte above the limit of 32,768.
    return String(address).includes('large') ? new Response(new Uint8Array(32_769)) : usual.clone();
  });
  const slow = loadShareThumbnail('https://cdn.example/slow.jpg');
  // The slow request never ends, so the clock must reach the 5000 ms limit before the result is
  // awaited.
  await jest.advanceTimersByTimeAsync(5000);
  expect(await slow).toBe('AQID');
  expect(await loadShareThumbnail('https://cdn.example/large.jpg')).toBe('AQID');
  asked.mockClear();
  expect(await loadShareThumbnail('file:///etc/passwd')).toBe('AQID');
  // An address without http or https is not fetched; the one request is for the default picture.
  expect(asked).toHaveBeenCalledTimes(1);
  asked.mockRestore();
  jest.useRealTimers();
});

test('in a release, loads a shared picture over HTTPS even if its address begins with http', async () => {
  jest.replaceProperty(globalThis as unknown as { __DEV__: boolean }, '__DEV__', false);
  const asked = jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(new Uint8Array([1, 2, 3])));
  expect(await loadShareThumbnail('http://cdn.example/cover.jpg')).toBe('AQID');
  // The default picture would give the same bytes here, so only this address shows which one was
  // asked for.
  expect(asked).toHaveBeenCalledWith('https://cdn.example/cover.jpg');
});
