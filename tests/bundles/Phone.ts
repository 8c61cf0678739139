import { readFileSync } from 'node:fs';
import vm from 'node:vm';

import { Clock } from './Clock';
import { createExpoGlobal } from './expoModules';
import { Geolocation } from './Geolocation';
import { NativeAlerts } from './NativeAlerts';
import { NativeMap } from './NativeMap';
import { Network } from './Network';
import { Permission } from './Permission';
import { PermissionDialog } from './PermissionDialog';
import { createModuleFinder, withNoopMethods, type PhoneKind } from './reactNativeModules';
import { Screen } from './Screen';
import { UIKit } from './UIKit';
import { VideoPlayers } from './VideoPlayers';

const engineGaps = new vm.Script(readFileSync('tests/engineGaps.js', 'utf8'));

/**
 * The imitated native modules create their objects outside the app's context. This script makes the app accept them as
 * plain objects, as on phones.
 */
const treatAsPlainObjects = new vm.Script(`(plain) => {
  const { getPrototypeOf } = Object;
  Object.getPrototypeOf = (value) => {
    const prototype = getPrototypeOf(value);
    return prototype === plain ? Object.prototype : prototype;
  };
}`);

/** React Native's log level for warnings. */
const WARNING = 2;

/** Runs the same bundle as a real phone, with imitated native modules, screen, network and time. */
export class Phone {
  readonly errors: string[] = [];
  readonly screen: Screen;
  readonly storage: Map<string, string>;
  /** The content of the phone's secure store. */
  readonly secrets = new Map<string, string>();
  readonly uikit?: UIKit;
  private readonly clock = new Clock((error) => this.reportError(error));
  readonly alerts = new NativeAlerts(this.clock);
  readonly geolocation: Geolocation;
  readonly map: NativeMap;
  readonly videoPlayers = new VideoPlayers();
  readonly wechat = { isInstalled: true };
  readonly camera: Permission;
  readonly permissionDialog: PermissionDialog;
  private readonly network: Network;
  private readonly callableModules = new Map<string, () => Record<string, (...args: unknown[]) => void>>();
  private readonly realm: vm.Context;

  constructor(
    readonly kind: PhoneKind,
    origin: string,
    initialStorage: Record<string, string>,
  ) {
    this.storage = new Map(Object.entries(initialStorage));
    if (kind === 'ios') this.uikit = new UIKit(this.clock, this.reportError);
    this.screen = new Screen(this.clock, this.uikit);
    this.permissionDialog = new PermissionDialog(this.clock, this.screen, this.reportError);
    this.camera = new Permission(kind, this.permissionDialog);
    this.geolocation = new Geolocation(kind, this.clock, this.permissionDialog);
    this.map = new NativeMap(kind, this.clock);
    this.network = new Network(origin, this.emit);
    this.realm = vm.createContext(this.createGlobals());
    engineGaps.runInContext(this.realm);
    (treatAsPlainObjects.runInContext(this.realm) as (plain: object) => void)(Object.prototype);
    vm.runInContext('globalThis.window = globalThis.self = globalThis.global = globalThis', this.realm);
    vm.runInContext('delete globalThis.WebAssembly', this.realm);
  }

  start(bundle: vm.Script): void {
    bundle.runInContext(this.realm);
    const app = { rootTag: 1, initialProps: {}, fabric: true };
    this.callableModules.get('AppRegistry')!().runApplication!('main', app);
  }

  readonly reportError = (error: unknown): void => {
    // The error comes from the app's own context, so `instanceof Error` would be false.
    const { stack = String(error) } = Object(error) as Partial<Error>;
    this.errors.push(stack.split('\n', 5).join('\n'));
  };

  private readonly emit = (event: string, ...args: unknown[]): void => {
    try {
      this.callableModules.get('RCTDeviceEventEmitter')!().emit!(event, ...args);
    } catch (error) {
      this.reportError(error);
    }
  };

  passTime = (ms: number): Promise<void> => this.clock.passTime(ms, () => this.network.waitUntilIdle());

  /** Lets time pass until the condition is true, but at most 8 seconds. Returns whether it has become true. */
  async waitUntil(condition: (phone: this) => boolean): Promise<boolean> {
    for (let waited = 0; waited < 8000; waited += 250) {
      if (condition(this)) return true;
      await this.passTime(250);
    }
    return condition(this);
  }

  /** Presses the element with this text or accessibility label, as soon as it appears. */
  async press(label: string | RegExp): Promise<void> {
    if (!(await this.waitUntil(({ screen }) => screen.press(label))))
      throw new Error(`Found no button ${label}. The screen shows: ${this.screen.getTexts().join(' ')}`);
  }

  async waitForText(text: string): Promise<void> {
    if (!(await this.waitUntil(({ screen }) => screen.getTexts().includes(text))))
      throw new Error(`"${text}" never appeared. The screen shows: ${this.screen.getTexts().join(' ')}`);
  }

  leaveApp(): void {
    this.videoPlayers.pauseAll();
    this.clock.isAppInBackground = true;
    this.emit('appStateDidChange', { app_state: 'background' });
  }

  returnToApp(): void {
    this.clock.isAppInBackground = false;
    this.emit('appStateDidChange', { app_state: 'active' });
  }

  close(): void {
    this.network.close();
  }

  private createGlobals(): object {
    const {
      kind,
      clock,
      screen,
      network,
      alerts,
      geolocation,
      map,
      videoPlayers,
      camera,
      permissionDialog,
      wechat,
      storage,
      secrets,
      uikit,
      emit,
    } = this;
    const getModule = createModuleFinder({
      kind,
      clock,
      screen,
      network,
      alerts,
      geolocation,
      storage,
      uikit,
      emit,
    });
    const returnFalse = () => false;
    // Animations don't run here: shared values keep what the app has assigned.
    const worklets = withNoopMethods(
      { getStaticFeatureFlag: returnFalse, synchronizableGetDirty: returnFalse, getSettledUpdates: () => [] },
      (value) => ({ value }),
    );
    return {
      TextEncoder,
      atob,
      btoa,
      setTimeout: clock.setTimeout,
      setInterval: clock.setInterval,
      clearTimeout: clock.clearTimer,
      clearInterval: clock.clearTimer,
      requestAnimationFrame: (callback: (now: number) => void) => clock.setTimeout(() => callback(clock.now), 16),
      cancelAnimationFrame: clock.clearTimer,
      nativePerformanceNow: () => clock.now,
      HermesInternal: {
        hasPromise: () => true,
        enablePromiseRejectionTracker() {},
        getRuntimeProperties: () => ({}),
      },
      nativeLoggingHook: (message: string, level: number) => level >= WARNING && this.reportError(message),
      RN$Bridgeless: true,
      RN$registerCallableModule: (name: string, createModule: () => never) =>
        void this.callableModules.set(name, createModule),
      RN$handleException: (error: unknown) => {
        this.reportError(error);
        return true;
      },
      __turboModuleProxy: getModule,
      nativeModuleProxy: new Proxy({}, { get: (_, name) => (typeof name === 'string' ? getModule(name) : undefined) }),
      nativeFabricUIManager: screen.uiManager,
      __workletsModuleProxy: worklets,
      __reanimatedModuleProxy: worklets,
      expo: createExpoGlobal({ kind, clock, secrets, map, videoPlayers, camera, permissionDialog, wechat, uikit }),
    };
  }
}
