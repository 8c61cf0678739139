import { requireNativeModule } from 'expo';
import { Platform } from 'react-native';

export interface WeChatResponse {
  /** "auth" after a sign-in, "miniProgram" when the user returns from a mini-program. */
  type: string;
  /** 0 means success. */
  errCode?: number;
  errStr?: string | null;
  /** The authorisation code of a sign-in. */
  code?: string | null;
  /** The `state` that was sent with the request. Some versions of WeChat omit it if the user refuses. */
  state?: string | null;
  /** The result of a mini-program, as JSON text. */
  extMsg?: string | null;
}

export interface Subscription {
  remove: () => void;
}

/**
 * The functions of WeChat's SDK. Each promise resolves as soon as WeChat has accepted the request. The result comes
 * later, as a "WeChatResp" event.
 *
 * If WeChat doesn't accept the request, the promise rejects with the `code` "SEND_FAILED", "NOT_REGISTERED" or, on iOS,
 * "NO_UNIVERSAL_LINK".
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

/**
 * Whether the app may offer WeChat even if it isn't installed. Apple rejects apps that tell the user to install another
 * app.
 */
export const canSuggestInstallingWechat = Platform.OS !== 'ios';

/** Returns the app's native module for WeChat (modules/wechat). Loaded only when it is needed. */
export const getWechatBridge = () => requireNativeModule<WeChatBridge>('WeChat');
