import type { Alerts } from './Alerts';
import type { Clock } from './Clock';
import type { Line, Request } from './Line';
import type { Position } from './Position';
import { SIZE, type Screen } from './Screen';
import type { UIKit } from './UIKit';

export type PhoneKind = 'android' | 'ios';

type Module = Record<string, unknown>;
type Tell = (...answer: unknown[]) => void;

interface Surroundings {
  kind: PhoneKind;
  clock: Clock;
  screen: Screen;
  line: Line;
  alerts: Alerts;
  position: Position;
  /** What `AsyncStorage` keeps. */
  stored: Map<string, string>;
  uikit?: UIKit;
  /** Tells the app what the phone has noticed. */
  emit: (event: string, body: unknown) => void;
}

/** Whatever else is called does nothing. */
export const quiet = (own: Module, nothing: (given: unknown) => unknown = () => undefined): Module =>
  new Proxy(own, {
    get: (_, name) =>
      name in own ? own[name as string] : typeof name === 'string' && name !== 'then' ? nothing : undefined,
  });

/** Expo has its own way to its modules, and some come with the tools of developers only. */
const MISSING = /^(EX|Expo|NativeUnimodule|JSC|DevMenu|DevSettings|DevLoading|LogBox|RedBox)/;
/** What React Native does by itself where a phone doesn't. */
const LEFT_OUT = /^Native(IntersectionObserver|MutationObserver)Cxx$/;

/** React Native's own modules, and those of packages that are built like them. */
export function reactNativeModules(surroundings: Surroundings): (name: string) => Module | undefined {
  const own = madeUp(surroundings);
  const constants = constantsOf(surroundings.kind);
  const modules = new Map<string, Module>();
  return (name) => {
    if (MISSING.test(name) || LEFT_OUT.test(name)) return undefined;
    const module = modules.get(name) ?? quiet({ getConstants: () => constants[name] ?? {}, ...own[name] });
    modules.set(name, module);
    return module;
  };
}

function constantsOf(kind: PhoneKind): Record<string, object> {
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

/** As long as a phone's screen shows one picture. */
const FRAME_MS = 1000 / 60;

function madeUp({
  kind,
  clock,
  screen,
  line,
  alerts,
  position,
  stored,
  uikit,
  emit,
}: Surroundings): Record<string, Module> {
  const soon = (tell: Tell, ...answer: unknown[]) => void clock.later(tell, 1, ...answer);
  const no = (tell: Tell) => tell(false);
  const yes = async () => true;
  const links = { getInitialURL: async () => null, canOpenURL: yes, openURL: yes, openSettings: yes };
  const texts = new Map<string, string>();

  async function answer(request: Request, id: number, responseType: string): Promise<void> {
    try {
      const { status, headers, text } = await line.ask(request);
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
  type Android = [string, string, number, [string, string][], Request['data'], string];
  type Ios = [Omit<Request, 'headers'> & { headers: Record<string, string>; responseType: string }, Tell];
  const sendRequest = {
    android: (...[method, url, id, headers, data, responseType]: Android) =>
      void answer({ method, url, headers, data }, id, responseType),
    ios: (...[{ headers, responseType, ...request }, tell]: Ios) => {
      const id = ++lastRequest;
      tell(id);
      void answer({ ...request, headers: Object.entries(headers) }, id, responseType);
    },
  };

  const animations = new Map<number, number>();
  type Animation = { frames?: number[]; toValue?: number; iterations?: number };
  const animated = {
    startAnimatingNode: (id: number, _node: number, animation: Animation, end: Tell) => {
      const { frames = [], toValue: value, iterations } = animation;
      const tellEnd = () => end({ finished: true, value, offset: 0 });
      if (iterations !== -1) animations.set(id, clock.later(tellEnd, frames.length * FRAME_MS));
    },
    stopAnimation: (id: number) => clock.clear(animations.get(id)!),
  };

  return {
    NativeReactNativeFeatureFlagsCxx: new Proxy({}, { get: () => () => false }),
    NativeMicrotasksCxx: { queueMicrotask },
    NativePerformanceCxx: { now: () => clock.now, timeOrigin: Date.now },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (work: Tell) =>
        clock.setTimeout(() => work({ didTimeout: false, timeRemaining: () => 40 }), 30),
      cancelIdleCallback: clock.clear,
    },
    NativeDOMCxx: {
      linkRootNode: () => ({}),
      getParentNode: screen.around,
      getChildNodes: () => [],
      isConnected: () => true,
      getBoundingClientRect: () => [0, 0, SIZE.width, SIZE.height],
      measureLayout: screen.measureLayout,
      measure: (_node: unknown, tell: Tell) => tell(0, 0, SIZE.width, SIZE.height, 0, 0),
      measureInWindow: (_node: unknown, tell: Tell) => tell(0, 0, SIZE.width, SIZE.height),
    },
    AccessibilityInfo: {
      isReduceMotionEnabled: no,
      isTouchExplorationEnabled: no,
      isInvertColorsEnabled: no,
      isHighTextContrastEnabled: no,
      isGrayscaleEnabled: no,
      isAccessibilityServiceEnabled: no,
      getRecommendedTimeoutMillis: (ms: number, tell: Tell) => tell(ms),
    },
    ActionSheetManager: {
      showShareActionSheetWithOptions: (_options: object, _fail: Tell, done: Tell) =>
        void uikit?.open('the share sheet').then(done),
    },
    NativeAnimatedModule: animated,
    NativeAnimatedTurboModule: animated,
    Appearance: { getColorScheme: () => 'light' },
    AppState: { getCurrentAppState: (tell: Tell) => tell({ app_state: clock.isAway ? 'background' : 'active' }) },
    IntentAndroid: links,
    LinkingManager: links,
    PlatformLocalStorage: {
      multiGet: (keys: string[], tell: Tell) =>
        soon(
          tell,
          null,
          keys.map((key) => [key, stored.get(key) ?? null]),
        ),
      multiSet: (pairs: [string, string][], tell: Tell) => {
        for (const [key, value] of pairs) stored.set(key, value);
        soon(tell, null);
      },
      multiRemove: (keys: string[], tell: Tell) => {
        for (const key of keys) stored.delete(key);
        soon(tell, null);
      },
      getAllKeys: (tell: Tell) => soon(tell, null, [...stored.keys()]),
    },
    DialogManagerAndroid: alerts.DialogManagerAndroid,
    AlertManager: alerts.AlertManager,
    PermissionsAndroid: position.PermissionsAndroid,
    RNCGeolocation: position.RNCGeolocation as Module,
    Networking: { sendRequest: sendRequest[kind] },
    WebSocketModule: line.webSockets,
    BlobModule: {
      createFromParts: (parts: { type: string; data: string & { blobId: string } }[], id: string) =>
        void texts.set(id, parts.map(({ type, data }) => (type === 'string' ? data : texts.get(data.blobId))).join('')),
    },
    FileReaderModule: {
      readAsText: async ({ blobId }: { blobId: string }) => texts.get(blobId) ?? '',
      readAsDataURL: async ({ type }: { type: string }) => `data:${type};base64,AAAA`,
    },
  };
}
