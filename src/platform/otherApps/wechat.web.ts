/*
 * Imitates WeChat's native module in browsers. Each request opens a page over the app and resolves
 * at once, and the page's answer later goes to every function in `listeners`. A caller must
 * therefore add its listener before the answer arrives, because answers aren't stored.
 */
import { openAppStandIn } from './appStandIn.web';
import type { WeChatBridge, WeChatResponse } from './wechat';

const listeners = new Set<(response: WeChatResponse) => void>();

/**
 * Opens a web page that imitates WeChat. As on phones, this doesn't wait for the result, which goes to the listeners.
 */
async function open(page: string, params: Record<string, string | number>): Promise<void> {
  const texts = Object.fromEntries(Object.entries(params).map(([name, value]) => [name, String(value)]));
  // Not awaited, so that the request counts as accepted while the page is still open. If the page
  // closes without an answer, the listeners hear nothing.
  void openAppStandIn<WeChatResponse>('微信', `/wechat/${page}`, texts).then((response) => {
    if (response) for (const listener of listeners) listener(response);
  });
}

const bridge: WeChatBridge = {
  registerApp: async () => {},
  isWXInstalled: async () => true,
  getVersion: async () => 'web',
  sendAuthRequest: (scope, state) => open('authorize', { scope, state }),
  launchMiniProgram: (userName, path, type) => open('mini-program', { userName, path, type }),
  pay: (request) => open('pay', request as Record<string, string>),
  shareText: (text, scene) => open('share', { text, scene }),
  shareWebpage: (url, title, description, thumbnail, scene) =>
    open('share', { url, title, description, thumbnail, scene }),
  shareImage: (image, scene) => open('share', { image, scene }),
  addListener(_event, listener) {
    // The set holds a function only once, even if it is added twice, and a single `remove` then
    // ends both.
    listeners.add(listener);
    return { remove: () => void listeners.delete(listener) };
  },
};

export const canSuggestInstallingWechat = true;

export const getWechatBridge = () => bridge;
