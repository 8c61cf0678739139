import type { Clock } from './Clock';
import type { Geolocation } from './Geolocation';
import type { NativeAlerts } from './NativeAlerts';
import type { NativeRequest, Network } from './Network';
import { SIZE, type Screen } from './Screen';
import type { UIKit } from './UIKit';

export type PhoneKind = 'android' | 'ios';

type Module = Record<string, unknown>;
type Callback = (...answer: unknown[]) => void;

interface PhoneParts {
  kind: PhoneKind;
  clock: Clock;
  screen: Screen;
  network: Network;
  alerts: NativeAlerts;
  geolocation: Geolocation;
  /** The content of `AsyncStorage`. */
  storage: Map<string, string>;
  uikit?: UIKit;
  /** Sends an event of the phone to the app. */
  emit: (event: string, body: unknown) => void;
}

/** Returns an object with these members. For every other name, it has a function that does nothing. */
export const withNoopMethods = (members: Module, doNothing: (given: unknown) => unknown = () => undefined): Module =>
  new Proxy(members, {
    get: (_, name) =>
      name in members ? members[name as string] : typeof name === 'string' && name !== 'then' ? doNothing : undefined,
  });

/**
 * React Native must not find these modules: Expo's have their own registry, and the others exist only in development.
 */
const MISSING_MODULES = /^(EX|Expo|NativeUnimodule|JSC|DevMenu|DevSettings|DevLoading|LogBox|RedBox)/;
/** Optional modules, which are missing here. React Native then does their work in JavaScript. */
const FALLBACK_MODULES = /^Native(IntersectionObserver|MutationObserver)Cxx$/;

/** Returns a function that finds React Native's own modules, and those of packages that are built in the same way. */
export function createModuleFinder(parts: PhoneParts): (name: string) => Module | undefined {
  const fakeModules = createFakeModules(parts);
  const constants = getConstants(parts.kind);
  const modules = new Map<string, Module>();
  return (name) => {
    if (MISSING_MODULES.test(name) || FALLBACK_MODULES.test(name)) return undefined;
    const module =
      modules.get(name) ?? withNoopMethods({ getConstants: () => constants[name] ?? {}, ...fakeModules[name] });
    modules.set(name, module);
    return module;
  };
}

function getConstants(kind: PhoneKind): Record<string, object> {
  const reactNativeVersion = { major: 0, minor: 88, patch: 2 };
  const size = { ...SIZE, scale: 3, fontScale: 1 };
  const pixels = { ...size, width: SIZE.width * 3, height: SIZE.height * 3, densityDpi: 480 };
  return {
    PlatformConstants: {
      isTesting: false,
      reactNativeVersion,
      ...(kind === 'ios'
        ? { osVersion: '18.1', systemName: 'iOS', interfaceIdiom: 'phone' }
        : { Version: 35, Release: '15', Model: 'Phone', Brand: 'phone', uiMode: 'normal' }),
    },
    DeviceInfo: {
      Dimensions:
        kind === 'ios'
          ? { window: size, screen: size }
          : { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels },
      isEdgeToEdge: true,
    },
    SourceCode: { scriptURL: 'file:///main.bundle' },
    I18nManager: { isRTL: false, doLeftAndRightSwapInRTL: true, localeIdentifier: 'zh_CN' },
    StatusBarManager: { HEIGHT: 24 },
    AppState: { initialAppState: 'active' },
    SettingsManager: { settings: { AppleLocale: 'zh_CN', AppleLanguages: ['zh-Hans-CN'] } },
    BlobModule: { BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: null },
  };
}

const FRAME_MS = 1000 / 60;

function createFakeModules({
  kind,
  clock,
  screen,
  network,
  alerts,
  geolocation,
  storage,
  uikit,
  emit,
}: PhoneParts): Record<string, Module> {
  const callSoon = (callback: Callback, ...args: unknown[]) => void clock.setSystemTimeout(callback, 1, ...args);
  const answerFalse = (callback: Callback) => callback(false);
  const returnTrue = async () => true;
  const linkingModule = {
    getInitialURL: async () => null,
    canOpenURL: returnTrue,
    openURL: returnTrue,
    openSettings: returnTrue,
  };
  const texts = new Map<string, string>();

  async function forwardRequest(request: NativeRequest, id: number, responseType: string): Promise<void> {
    try {
      const { status, headers, text } = await network.sendRequest(request);
      const blob = { blobId: `answer ${id}`, offset: 0, size: text.length };
      texts.set(blob.blobId, text);
      emit('didReceiveNetworkResponse', [id, status, headers, request.url]);
      emit('didReceiveNetworkData', [id, responseType === 'blob' ? blob : text]);
      emit('didCompleteNetworkResponse', [id, null, false]);
    } catch (error) {
      emit('didCompleteNetworkResponse', [id, String(error), false]);
    }
  }
  let lastRequest = 0;
  type Android = [string, string, number, [string, string][], NativeRequest['data'], string];
  type Ios = [Omit<NativeRequest, 'headers'> & { headers: Record<string, string>; responseType: string }, Callback];
  const sendRequest = {
    android: (...[method, url, id, headers, data, responseType]: Android) =>
      void forwardRequest({ method, url, headers, data }, id, responseType),
    ios: (...[{ headers, responseType, ...request }, callback]: Ios) => {
      const id = ++lastRequest;
      callback(id);
      void forwardRequest({ ...request, headers: Object.entries(headers) }, id, responseType);
    },
  };

  const animations = new Map<number, number>();
  type Animation = { frames?: number[]; toValue?: number; iterations?: number };
  const animatedModule = {
    startAnimatingNode: (id: number, _node: number, animation: Animation, onEnd: Callback) => {
      const { frames = [], toValue: value, iterations } = animation;
      const reportEnd = () => onEnd({ finished: true, value, offset: 0 });
      if (iterations !== -1) animations.set(id, clock.setSystemTimeout(reportEnd, frames.length * FRAME_MS));
    },
    stopAnimation: (id: number) => clock.clearTimer(animations.get(id)!),
  };

  return {
    NativeReactNativeFeatureFlagsCxx: new Proxy({}, { get: () => () => false }),
    NativeMicrotasksCxx: { queueMicrotask },
    NativePerformanceCxx: { now: () => clock.now, timeOrigin: Date.now },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (callback: Callback) =>
        clock.setTimeout(() => callback({ didTimeout: false, timeRemaining: () => 40 }), 30),
      cancelIdleCallback: clock.clearTimer,
    },
    NativeDOMCxx: {
      linkRootNode: () => ({}),
      getParentNode: screen.getParentInstance,
      getChildNodes: () => [],
      isConnected: () => true,
      getBoundingClientRect: () => [0, 0, SIZE.width, SIZE.height],
      measureLayout: screen.measureLayout,
      measure: (_node: unknown, callback: Callback) => callback(0, 0, SIZE.width, SIZE.height, 0, 0),
      measureInWindow: (_node: unknown, callback: Callback) => callback(0, 0, SIZE.width, SIZE.height),
    },
    AccessibilityInfo: {
      isReduceMotionEnabled: answerFalse,
      isTouchExplorationEnabled: answerFalse,
      isInvertColorsEnabled: answerFalse,
      isHighTextContrastEnabled: answerFalse,
      isGrayscaleEnabled: answerFalse,
      isAccessibilityServiceEnabled: answerFalse,
      getRecommendedTimeoutMillis: (ms: number, callback: Callback) => callback(ms),
    },
    ActionSheetManager: {
      showShareActionSheetWithOptions: (_options: object, _fail: Callback, done: Callback) =>
        void uikit?.openSystemScreen('the share sheet').then(done),
    },
    NativeAnimatedModule: animatedModule,
    NativeAnimatedTurboModule: animatedModule,
    Appearance: { getColorScheme: () => 'light' },
    AppState: {
      getCurrentAppState: (callback: Callback) =>
        callback({ app_state: clock.isAppInBackground ? 'background' : 'active' }),
    },
    IntentAndroid: linkingModule,
    LinkingManager: linkingModule,
    PlatformLocalStorage: {
      multiGet: (keys: string[], callback: Callback) =>
        callSoon(
          callback,
          null,
          keys.map((key) => [key, storage.get(key) ?? null]),
        ),
      multiSet: (pairs: [string, string][], callback: Callback) => {
        for (const [key, value] of pairs) storage.set(key, value);
        callSoon(callback, null);
      },
      multiRemove: (keys: string[], callback: Callback) => {
        for (const key of keys) storage.delete(key);
        callSoon(callback, null);
      },
      getAllKeys: (callback: Callback) => callSoon(callback, null, [...storage.keys()]),
    },
    DialogManagerAndroid: alerts.DialogManagerAndroid,
    AlertManager: alerts.AlertManager,
    PermissionsAndroid: geolocation.PermissionsAndroid,
    RNCGeolocation: geolocation.RNCGeolocation as Module,
    Networking: { sendRequest: sendRequest[kind] },
    WebSocketModule: network.webSocketModule,
    BlobModule: {
      createFromParts: (blobParts: { type: string; data: string & { blobId: string } }[], id: string) =>
        void texts.set(
          id,
          blobParts.map(({ type, data }) => (type === 'string' ? data : texts.get(data.blobId))).join(''),
        ),
    },
    FileReaderModule: {
      readAsText: async ({ blobId }: { blobId: string }) => texts.get(blobId) ?? '',
      readAsDataURL: async ({ type }: { type: string }) => `data:${type};base64,AAAA`,
    },
  };
}
