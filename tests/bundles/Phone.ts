import { readFileSync } from 'node:fs';
import vm from 'node:vm';

import { Alerts } from './Alerts';
import { Clock } from './Clock';
import { expoModules } from './expoModules';
import { Films } from './Films';
import { Line } from './Line';
import { Permission } from './Permission';
import { Position } from './Position';
import { Question } from './Question';
import { quiet, reactNativeModules, type PhoneKind } from './reactNativeModules';
import { Screen } from './Screen';
import { ShownMap } from './ShownMap';
import { UIKit } from './UIKit';

const engineGaps = new vm.Script(readFileSync('tests/engineGaps.js', 'utf8'));

/**
 * The native side answers with objects of Node.js's own realm. To whoever asks whether they are plain ones, they are of the
 * app's, as on phones.
 */
const takeForPlain = new vm.Script(`(plain) => {
  const { getPrototypeOf } = Object;
  Object.getPrototypeOf = (value) => {
    const prototype = getPrototypeOf(value);
    return prototype === plain ? Object.prototype : prototype;
  };
}`);

/** The level at which `console` writes warnings. */
const WARNING = 2;

/** A made-up phone around the bundle that real ones get: a native side, a screen, a line, and time. */
export class Phone {
  readonly faults: string[] = [];
  readonly screen: Screen;
  readonly stored: Map<string, string>;
  readonly uikit?: UIKit;
  private readonly clock = new Clock((error) => this.report(error));
  readonly alerts = new Alerts(this.clock);
  readonly position: Position;
  readonly map: ShownMap;
  readonly films = new Films();
  readonly wechat = { isInstalled: true };
  readonly camera: Permission;
  readonly question: Question;
  private readonly line: Line;
  private readonly callable = new Map<string, () => Record<string, (...args: unknown[]) => void>>();
  private readonly realm: vm.Context;

  constructor(
    readonly kind: PhoneKind,
    origin: string,
    stored: Record<string, string>,
  ) {
    this.stored = new Map(Object.entries(stored));
    if (kind === 'ios') this.uikit = new UIKit(this.clock, this.report);
    this.screen = new Screen(this.clock, this.uikit);
    this.question = new Question(this.clock, this.screen, this.report);
    this.camera = new Permission(kind, this.question);
    this.position = new Position(kind, this.clock, this.question);
    this.map = new ShownMap(kind, this.clock);
    this.line = new Line(origin, this.emit);
    this.realm = vm.createContext(this.globals());
    engineGaps.runInContext(this.realm);
    (takeForPlain.runInContext(this.realm) as (plain: object) => void)(Object.prototype);
    vm.runInContext('globalThis.window = globalThis.self = globalThis.global = globalThis', this.realm);
    vm.runInContext('delete globalThis.WebAssembly', this.realm);
  }

  start(bundle: vm.Script): void {
    bundle.runInContext(this.realm);
    const app = { rootTag: 1, initialProps: {}, fabric: true };
    this.callable.get('AppRegistry')!().runApplication!('main', app);
  }

  readonly report = (error: unknown): void => {
    // An error of the app's own realm is none of this one.
    const { stack = String(error) } = Object(error) as Partial<Error>;
    this.faults.push(stack.split('\n', 5).join('\n'));
  };

  private readonly emit = (event: string, ...args: unknown[]): void => {
    try {
      this.callable.get('RCTDeviceEventEmitter')!().emit!(event, ...args);
    } catch (error) {
      this.report(error);
    }
  };

  pass = (ms: number): Promise<void> => this.clock.pass(ms, () => this.line.rest());

  /** Lets time pass until it is true, for as long as people would wait. */
  async until(isTrue: (phone: this) => boolean): Promise<boolean> {
    for (let waited = 0; waited < 8000; waited += 250) {
      if (isTrue(this)) return true;
      await this.pass(250);
    }
    return isTrue(this);
  }

  /** Presses what bears these words, once it is there. */
  async press(words: string | RegExp): Promise<void> {
    if (!(await this.until(({ screen }) => screen.press(words))))
      throw new Error(`Nothing to press: ${words}. There stands: ${this.screen.words().join(' ')}`);
  }

  /** Waits until these words stand there. */
  async read(words: string): Promise<void> {
    if (!(await this.until(({ screen }) => screen.words().includes(words))))
      throw new Error(`"${words}" never stands there, but: ${this.screen.words().join(' ')}`);
  }

  /** People go to another app, and come back. */
  leave(): void {
    this.films.stop();
    this.clock.isAway = true;
    this.emit('appStateDidChange', { app_state: 'background' });
  }

  comeBack(): void {
    this.clock.isAway = false;
    this.emit('appStateDidChange', { app_state: 'active' });
  }

  close(): void {
    this.line.close();
  }

  private globals(): object {
    const { kind, clock, screen, line, alerts, position, map, films, camera, question, wechat, stored, uikit, emit } =
      this;
    const moduleNamed = reactNativeModules({ kind, clock, screen, line, alerts, position, stored, uikit, emit });
    const never = () => false;
    // Nothing moves by itself here: shared values stay as the app has made them.
    const worklets = quiet(
      { getStaticFeatureFlag: never, synchronizableGetDirty: never, getSettledUpdates: () => [] },
      (value) => ({ value }),
    );
    return {
      TextEncoder,
      atob,
      btoa,
      setTimeout: clock.setTimeout,
      setInterval: clock.setInterval,
      clearTimeout: clock.clear,
      clearInterval: clock.clear,
      requestAnimationFrame: (work: (now: number) => void) => clock.setTimeout(() => work(clock.now), 16),
      cancelAnimationFrame: clock.clear,
      nativePerformanceNow: () => clock.now,
      HermesInternal: {
        hasPromise: () => true,
        enablePromiseRejectionTracker() {},
        getRuntimeProperties: () => ({}),
      },
      nativeLoggingHook: (message: string, level: number) => level >= WARNING && this.report(message),
      RN$Bridgeless: true,
      RN$registerCallableModule: (name: string, make: () => never) => void this.callable.set(name, make),
      RN$handleException: (error: unknown) => {
        this.report(error);
        return true;
      },
      __turboModuleProxy: moduleNamed,
      nativeModuleProxy: new Proxy(
        {},
        { get: (_, name) => (typeof name === 'string' ? moduleNamed(name) : undefined) },
      ),
      nativeFabricUIManager: screen.manager,
      __workletsModuleProxy: worklets,
      __reanimatedModuleProxy: worklets,
      expo: expoModules({ kind, clock, map, films, camera, question, wechat, uikit }),
    };
  }
}
