import { randomFillSync, randomUUID } from 'node:crypto';

import type { Clock } from './Clock';
import type { Films } from './Films';
import { ModulesThread } from './ModulesThread';
import { Permission } from './Permission';
import type { Question } from './Question';
import type { PhoneKind } from './reactNativeModules';
import type { ShownMap } from './ShownMap';
import type { UIKit } from './UIKit';

type Listener = (...args: unknown[]) => void;

class EventEmitter {
  private readonly listeners = new Map<string, Set<Listener>>();

  addListener(name: string, listener: Listener) {
    const all = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, all.add(listener));
    return { remove: () => void all.delete(listener) };
  }

  removeAllListeners(name: string): void {
    this.listeners.delete(name);
  }

  emit(name: string, ...args: unknown[]): void {
    for (const listener of this.listeners.get(name) ?? []) listener(...args);
  }
}
class NativeModule extends EventEmitter {}
class SharedObject extends EventEmitter {
  release(): void {}
}
class SharedRef extends SharedObject {}

class FileSystemFile extends SharedObject {
  exists = false;
  size = 0;
  readonly uri: string;

  constructor(uri = '') {
    super();
    this.uri = String(uri);
  }

  validatePath(): void {}
  create(): void {}
  write(): void {}
  delete(): void {}
  text = async () => '';
  textSync = () => '';
  info = () => ({ exists: this.exists, uri: this.uri });
  listAsRecords = () => [];
}

class Player extends SharedObject {
  playing = false;
  currentTime = 0;
  duration = 10;
  status = 'readyToPlay';
  currentStatus = { playing: false, currentTime: 0, duration: 10 };

  play(): void {
    this.turn(true);
  }
  pause(): void {
    this.turn(false);
  }
  private turn(isPlaying: boolean): void {
    if (this.playing === isPlaying) return;
    this.playing = isPlaying;
    this.emit('playingChange', { isPlaying });
  }
  replace(): void {}
  replaceAsync = async () => {};
  seekTo = async () => {};
  seekBy(): void {}
  remove(): void {}
  generateThumbnailsAsync = async () => [];
}

const fill = <Bytes extends NodeJS.ArrayBufferView>(bytes: Bytes) => randomFillSync(bytes);

/** What people choose in Android's album. */
const PHOTO = {
  canceled: false,
  assets: [{ uri: 'file:///cache/photo.jpg', width: 900, height: 1200, type: 'image', mimeType: 'image/jpeg' }],
};
export const CODE_IN_PHOTO = '取件码 8-2-3017';

/** As long as a whole package takes on a slow line. */
const DOWNLOAD_MS = 120_000;

interface Surroundings {
  kind: PhoneKind;
  clock: Clock;
  map: ShownMap;
  films: Films;
  camera: Permission;
  question: Question;
  wechat: { isInstalled: boolean };
  uikit?: UIKit;
}

function madeUp(
  { kind, clock, map, films, camera, question, wechat, uikit }: Surroundings,
  thread?: ModulesThread,
): Record<string, object> {
  const secrets = new Map<string, string>();
  let soundsMix = false;
  const microphone = new Permission(kind, question);
  const asked = () => {
    const { get, request } = new Permission(kind, question);
    return { getPermissionsAsync: get, requestPermissionsAsync: request };
  };
  const manifest = { name: 'Lumora', slug: 'lumora', version: '1.0.0', scheme: 'lumora', sdkVersion: '58.0.0' };
  return {
    NativeModulesProxy: { exportedMethods: {}, modulesConstants: {}, viewManagersMetadata: {} },
    ExponentConstants: { manifest: JSON.stringify(manifest), executionEnvironment: 'bare', statusBarHeight: 24 },
    ExpoApplication: {
      nativeApplicationVersion: '1.0.0',
      nativeBuildVersion: '1',
      getAndroidId: () => '1',
      getIosIdForVendorAsync: async () => '1',
    },
    ExpoDevice: { isDevice: true, modelName: 'Phone', osName: kind === 'ios' ? 'iOS' : 'Android', osVersion: '15' },
    ExpoNetwork: { getNetworkStateAsync: async () => ({ type: 'WIFI', isConnected: true, isInternetReachable: true }) },
    ExpoSecureStore: {
      getValueWithKeyAsync: async (key: string) => secrets.get(key) ?? null,
      setValueWithKeyAsync: async (value: string, key: string) => void secrets.set(key, value),
      deleteValueWithKeyAsync: async (key: string) => void secrets.delete(key),
    },
    ExpoCrypto: {
      randomUUID,
      getRandomValues: fill,
      getRandomBytesAsync: async (count: number) => fill(new Uint8Array(count)),
    },
    FileSystem: {
      FileSystemFile,
      FileSystemDirectory: FileSystemFile,
      documentDirectory: 'file:///documents/',
      cacheDirectory: 'file:///cache/',
      downloadFileAsync: (_from: string, { uri }: FileSystemFile, _options?: object, followedAs?: string) => {
        const come = new Promise((resolve) => clock.later(() => resolve(uri), DOWNLOAD_MS));
        if (!followedAs) thread?.holdUntil(come);
        return come;
      },
    },
    ExpoVideo: {
      VideoPlayer: class extends Player {
        constructor() {
          super();
          films.add(this);
        }
      },
      isPictureInPictureSupported: () => false,
    },
    ExpoAudio: {
      AudioPlayer: class extends Player {
        override play(): void {
          super.play();
          if (!soundsMix) films.stop();
        }
      },
      AudioRecorder: Player,
      setAudioModeAsync: async ({ interruptionMode }: { interruptionMode?: string }) =>
        void (soundsMix = interruptionMode === 'mixWithOthers'),
      requestRecordingPermissionsAsync: microphone.request,
      getRecordingPermissionsAsync: microphone.get,
    },
    ExpoCamera: {
      requestCameraPermissionsAsync: camera.request,
      getCameraPermissionsAsync: camera.get,
      // On Android it wants Google's store, which most phones in China lack.
      scanFromURLAsync: async () => {
        if (kind === 'android') throw new Error('ML Kit is not available on this device.');
        return [{ data: CODE_IN_PHOTO }];
      },
    },
    CodeReader: { readCodes: async () => [CODE_IN_PHOTO] },
    ExpoMediaLibraryNext: asked(),
    ExpoContactsNext: {
      ...asked(),
      Contact: class extends SharedObject {
        static getAllDetails = async () => [];
      },
    },
    ExpoScreenOrientation: {
      lockAsync: async () => {},
      unlockAsync: async () => {},
      getOrientationAsync: async () => 1,
    },
    ExpoAppleAuthentication: { isAvailableAsync: async () => kind === 'ios' },
    ExponentImagePicker: {
      getPendingResultAsync: async () => null,
      requestCameraPermissionsAsync: camera.request,
      getCameraPermissionsAsync: camera.get,
      launchImageLibraryAsync: () => uikit?.open('the album') ?? PHOTO,
      launchCameraAsync: () => uikit?.open('the camera'),
    },
    ExpoAsset: { downloadAsync: async (url: string) => url },
    ExpoFontLoader: { loadAsync: async () => {}, getLoadedFonts: () => [] },
    ExpoLinking: { getLinkingURL: () => null },
    ExpoImage: { prefetch: async () => true, loadAsync: async () => ({ width: 100, height: 100 }), Image: SharedRef },
    ExpoGaodeMap: {
      setPrivacyConfig() {},
      initSDK() {},
      getPrivacyStatus: () => ({ hasShow: true, hasContainsPrivacy: true, hasAgree: true, isReady: true }),
      isNativeSDKConfigured: () => true,
      getCurrentLocation: async () => ({ latitude: 26.6477, longitude: 106.6302 }),
    },
    ExpoGaodeMapView: { ViewPrototypes: { ExpoGaodeMapView: map.prototype } },
    WeChat: { registerApp: async () => {}, isWXInstalled: async () => wechat.isInstalled },
  };
}

/** What measures apps for their makers, and isn't installed. */
const MISSING = /^Expo(Observe|AppMetrics)$/;

/** What Expo's packages find in `globalThis.expo`. */
export function expoModules(surroundings: Surroundings): object {
  const thread = surroundings.kind === 'android' ? new ModulesThread() : undefined;
  const own = madeUp(surroundings, thread);
  const modules = new Map<string, object>();
  const moduleNamed = (name: string): object => {
    const known = modules.get(name);
    if (known) return known;
    const module = Object.assign(new NativeModule(), thread?.run(own[name] ?? {}) ?? own[name]) as object as Record<
      string,
      unknown
    >;
    const made = new Proxy(module, {
      get: (_, key: string) => {
        // Packages extend the classes that a module has, also those that nobody needs here.
        if (!(key in module) && /^[A-Z][a-z]/.test(String(key))) module[key] = class extends SharedObject {};
        return module[key];
      },
    });
    modules.set(name, made);
    return made;
  };
  return {
    EventEmitter,
    NativeModule,
    SharedObject,
    SharedRef,
    uuidv4: randomUUID,
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    modules: new Proxy(
      {},
      {
        get: (_, name) => (typeof name === 'string' && !MISSING.test(name) ? moduleNamed(name) : undefined),
        has: () => true,
      },
    ),
  };
}
