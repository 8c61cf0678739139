import { requireNativeModule } from 'expo';
import { Platform } from 'react-native';

/** What comes back from the WeChat app. */
export interface WeChatResponse {
  /** "auth" after a request to sign in, "miniProgram" on the way back from one. */
  type: string;
  /** 0 when all went well. */
  errCode?: number;
  errStr?: string | null;
  /** The authorisation code. */
  code?: string | null;
  /** The text that the request was sent with; some versions of WeChat leave it out when they say no. */
  state?: string | null;
  /** What the mini-program hands back: the text of a JSON object. */
  extMsg?: string | null;
}

export interface Subscription {
  remove: () => void;
}

/**
 * The WeChat open SDK. Each call ends when WeChat has taken it; answers arrive as "WeChatResp". A call that WeChat did
 * not take fails with the `code` "SEND_FAILED", "NOT_REGISTERED" or, on iOS, "NO_UNIVERSAL_LINK".
 */
export interface WeChatBridge {
  registerApp(appId: string): Promise<void>;
  isWXInstalled(): Promise<boolean>;
  getVersion(): Promise<string>;
  sendAuthRequest(scope: string, state: string): Promise<void>;
  launchMiniProgram(userName: string, path: string, type: number): Promise<void>;
  pay(request: object): Promise<void>;
  shareText(text: string, scene: number): Promise<void>;
  shareWebpage(url: string, title: string, description: string, thumbnail: string, scene: number): Promise<void>;
  shareImage(image: string, scene: number): Promise<void>;
  addListener(event: 'WeChatResp', listener: (response: WeChatResponse) => void): Subscription;
}

/** Apple refuses apps that send people to install another one. */
export const mayAskForWechat = Platform.OS !== 'ios';

/** The app's own native module (modules/wechat), looked up when it is first needed. */
export const wechatBridge = () => requireNativeModule<WeChatBridge>('WeChat');
