import { randomFillSync, randomUUID } from 'node:crypto';

import type { Clock } from './Clock';
import { ModulesThread } from './ModulesThread';
import type { NativeMap } from './NativeMap';
import { Permission } from './Permission';
import type { PermissionDialog } from './PermissionDialog';
import type { PhoneKind } from './reactNativeModules';
import type { UIKit } from './UIKit';
import type { VideoPlayers } from './VideoPlayers';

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
    this.setPlaying(true);
  }
  pause(): void {
    this.setPlaying(false);
  }
  private setPlaying(isPlaying: boolean): void {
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

const fillRandomly = <Bytes extends NodeJS.ArrayBufferView>(bytes: Bytes) => randomFillSync(bytes);

/** The photo that the user selects in Android's album. */
const CHOSEN_PHOTO = {
  canceled: false,
  assets: [{ uri: 'file:///cache/photo.jpg', width: 900, height: 1200, type: 'image', mimeType: 'image/jpeg' }],
};
export const CODE_IN_PHOTO = '取件码 8-2-3017';

/** How long the update of the whole app takes on a slow network. */
const DOWNLOAD_MS = 120_000;

interface PhoneParts {
  kind: PhoneKind;
  clock: Clock;
  secrets: Map<string, string>;
  map: NativeMap;
  videoPlayers: VideoPlayers;
  camera: Permission;
  permissionDialog: PermissionDialog;
  wechat: { isInstalled: boolean };
  uikit?: UIKit;
}

function createFakeModules(
  { kind, clock, secrets, map, videoPlayers, camera, permissionDialog, wechat, uikit }: PhoneParts,
  thread?: ModulesThread,
): Record<string, object> {
  let mixesSounds = false;
  const microphone = new Permission(kind, permissionDialog);
  const createPermissionFunctions = () => {
    const { get, request } = new Permission(kind, permissionDialog);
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
      getRandomValues: fillRandomly,
      getRandomBytesAsync: async (count: number) => fillRandomly(new Uint8Array(count)),
    },
    FileSystem: {
      FileSystemFile,
      FileSystemDirectory: FileSystemFile,
      documentDirectory: 'file:///documents/',
      cacheDirectory: 'file:///cache/',
      downloadFileAsync: (_from: string, { uri }: FileSystemFile, _options?: object, downloadId?: string) => {
        const downloaded = new Promise((resolve) => clock.setSystemTimeout(() => resolve(uri), DOWNLOAD_MS));
        if (!downloadId) thread?.blockUntil(downloaded);
        return downloaded;
      },
    },
    ExpoVideo: {
      VideoPlayer: class extends Player {
        constructor() {
          super();
          videoPlayers.add(this);
        }
      },
      isPictureInPictureSupported: () => false,
    },
    ExpoAudio: {
      AudioPlayer: class extends Player {
        override play(): void {
          super.play();
          if (!mixesSounds) videoPlayers.pauseAll();
        }
      },
      AudioRecorder: Player,
      setAudioModeAsync: async ({ interruptionMode }: { interruptionMode?: string }) =>
        void (mixesSounds = interruptionMode === 'mixWithOthers'),
      requestRecordingPermissionsAsync: microphone.request,
      getRecordingPermissionsAsync: microphone.get,
    },
    ExpoCamera: {
      requestCameraPermissionsAsync: camera.request,
      getCameraPermissionsAsync: camera.get,
      // On Android, this function needs Google's services, which most phones in China lack.
      scanFromURLAsync: async () => {
        if (kind === 'android') throw new Error('ML Kit is not available on this device.');
        return [{ data: CODE_IN_PHOTO }];
      },
    },
    CodeReader: { readCodes: async () => [CODE_IN_PHOTO] },
    ExpoMediaLibraryNext: createPermissionFunctions(),
    ExpoContactsNext: {
      ...createPermissionFunctions(),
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
      launchImageLibraryAsync: () => uikit?.openSystemScreen('the album') ?? CHOSEN_PHOTO,
      launchCameraAsync: () => uikit?.openSystemScreen('the camera'),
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
    ExpoGaodeMapView: { ViewPrototypes: { ExpoGaodeMapView: map.viewPrototype } },
    WeChat: { registerApp: async () => {}, isWXInstalled: async () => wechat.isInstalled },
  };
}

/** Packages that send usage data to Expo. They aren't installed. */
const MISSING_MODULES = /^Expo(Observe|AppMetrics)$/;

/** Creates the object that Expo's packages expect as `globalThis.expo`. */
export function createExpoGlobal(parts: PhoneParts): object {
  const thread = parts.kind === 'android' ? new ModulesThread() : undefined;
  const fakeModules = createFakeModules(parts, thread);
  const modules = new Map<string, object>();
  const getModule = (name: string): object => {
    const existing = modules.get(name);
    if (existing) return existing;
    const module = Object.assign(
      new NativeModule(),
      thread?.wrapModule(fakeModules[name] ?? {}) ?? fakeModules[name],
    ) as object as Record<string, unknown>;
    const proxy = new Proxy(module, {
      get: (_, key: string) => {
        // Packages extend the classes of a module as soon as they load, so every class must exist.
        if (!(key in module) && /^[A-Z][a-z]/.test(String(key))) module[key] = class extends SharedObject {};
        return module[key];
      },
    });
    modules.set(name, proxy);
    return proxy;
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
        get: (_, name) => (typeof name === 'string' && !MISSING_MODULES.test(name) ? getModule(name) : undefined),
        has: () => true,
      },
    ),
  };
}
