import { openOtherApp } from './otherApp.web';
import type { WeChatBridge, WeChatResponse } from './wechat';

const listeners = new Set<(response: WeChatResponse) => void>();

/** Hands something to WeChat's stand-in and doesn't wait for it, as on a phone. */
async function open(page: string, handed: Record<string, string | number>): Promise<void> {
  const texts = Object.fromEntries(Object.entries(handed).map(([name, value]) => [name, String(value)]));
  void openOtherApp<WeChatResponse>('微信', `/wechat/${page}`, texts).then((response) => {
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
    listeners.add(listener);
    return { remove: () => void listeners.delete(listener) };
  },
};

export const mayAskForWechat = true;

export const wechatBridge = () => bridge;
