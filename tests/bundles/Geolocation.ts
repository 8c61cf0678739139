import type { Clock } from './Clock';
import type { PermissionDialog } from './PermissionDialog';
import type { PhoneKind } from './reactNativeModules';

type Callback = (...answer: unknown[]) => void;

interface PositionRequest {
  onSuccess: Callback;
  onError: Callback;
  timer: number;
}

const REFUSED = { code: 1, message: 'User denied access to location services.' };
const UNAVAILABLE = { code: 2, message: 'No location provider available.' };
const LOCATION_PERMISSION = /ACCESS_(FINE|COARSE)_LOCATION$/;

/** Imitates the phone's location service, and the permission to use it. */
export class Geolocation {
  /**
   * Whether the user allows the app to use the phone's location. On an iPhone, the user has decided before the app
   * starts.
   */
  isAllowed = true;
  /** How often Android has shown its dialog for the location. */
  dialogCount = 0;

  constructor(
    kind: PhoneKind,
    private readonly clock: Clock,
    private readonly dialog: PermissionDialog,
  ) {
    this.RNCGeolocation = kind === 'ios' ? this.createIosModule() : this.createAndroidModule();
  }

  readonly RNCGeolocation: object;

  /** Android's module for permissions. The second refusal is final: Android then returns `never_ask_again`. */
  readonly PermissionsAndroid = {
    checkPermission: async (name: string) =>
      !LOCATION_PERMISSION.test(name) || (this.dialogCount > 0 && this.isAllowed),
    requestPermission: async () => 'granted',
    requestMultiplePermissions: async (names: string[]) => {
      const asksForLocation = names.some((name) => LOCATION_PERMISSION.test(name));
      if (asksForLocation) {
        this.dialogCount += 1;
        await this.dialog.show();
      }
      const refusedStatus = this.dialogCount > 1 ? 'never_ask_again' : 'denied';
      return Object.fromEntries(
        names.map((name) => [name, !asksForLocation || this.isAllowed ? 'granted' : refusedStatus]),
      );
    },
  };

  private readonly createPosition = () => ({
    coords: { latitude: 26.6477, longitude: 106.6302, accuracy: 10 },
    timestamp: Date.now(),
  });

  private createAndroidModule() {
    return {
      getCurrentPosition: (_options: object, onSuccess: Callback, onError: Callback) =>
        this.clock.setSystemTimeout(
          () => (this.isAllowed ? onSuccess(this.createPosition()) : onError(UNAVAILABLE)),
          1,
        ),
    };
  }

  /**
   * An iPhone answers `requestAuthorization` only if it is among the app's first location requests. Later calls get no
   * answer. A request for the position always gets an answer, even if the answer is a refusal.
   */
  private createIosModule() {
    const { clock } = this;
    let isPermissionKnown = false;
    let hasStarted = false;
    let authorizationRequests: { allowed: Callback; refused: Callback }[] = [];
    let positionRequests: PositionRequest[] = [];
    const finishRequests = (finish: (request: PositionRequest) => void) => {
      for (const request of positionRequests.splice(0)) {
        clock.clearTimer(request.timer);
        finish(request);
      }
    };
    const answerRequests = () => {
      if (this.isAllowed)
        clock.setSystemTimeout(() => finishRequests(({ onSuccess }) => onSuccess(this.createPosition())), 300);
      else finishRequests(({ onError }) => onError(REFUSED));
    };
    const start = () => {
      if (hasStarted) return;
      hasStarted = true;
      clock.setSystemTimeout(() => {
        isPermissionKnown = true;
        for (const { allowed, refused } of authorizationRequests.splice(0))
          (this.isAllowed ? allowed : refused)(REFUSED);
        answerRequests();
      }, 1);
    };
    return {
      requestAuthorization: (allowed: Callback, refused: Callback) => {
        authorizationRequests.push({ allowed, refused });
        start();
      },
      getCurrentPosition: ({ timeout }: { timeout: number }, onSuccess: Callback, onError: Callback) => {
        const request: PositionRequest = { onSuccess, onError, timer: 0 };
        request.timer = clock.setSystemTimeout(() => {
          positionRequests = positionRequests.filter((other) => other !== request);
          onError({ code: 3, message: 'Unable to fetch location within 15.0s.' });
        }, timeout);
        positionRequests.push(request);
        start();
        if (isPermissionKnown) answerRequests();
      },
    };
  }
}
