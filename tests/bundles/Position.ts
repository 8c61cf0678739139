import type { Clock } from './Clock';
import type { Question } from './Question';
import type { PhoneKind } from './reactNativeModules';

type Tell = (...answer: unknown[]) => void;

interface Request {
  found: Tell;
  failed: Tell;
  timer: number;
}

const REFUSED = { code: 1, message: 'User denied access to location services.' };
const NOWHERE = { code: 2, message: 'No location provider available.' };
const LOCATION = /ACCESS_(FINE|COARSE)_LOCATION$/;

/** Where the phone is, and whether the app may know it. */
export class Position {
  /** What people answer; on an iPhone they have done so long ago. */
  isAllowed = true;
  /** How often an Android phone has asked. */
  questions = 0;

  constructor(
    kind: PhoneKind,
    private readonly clock: Clock,
    private readonly question: Question,
  ) {
    this.RNCGeolocation = kind === 'ios' ? this.onIphone() : this.onAndroid();
  }

  readonly RNCGeolocation: object;

  /** The second refusal is the last: from then on nobody is asked. */
  readonly PermissionsAndroid = {
    checkPermission: async (name: string) => !LOCATION.test(name) || (this.questions > 0 && this.isAllowed),
    requestPermission: async () => 'granted',
    requestMultiplePermissions: async (names: string[]) => {
      const isAboutPlace = names.some((name) => LOCATION.test(name));
      if (isAboutPlace) {
        this.questions += 1;
        await this.question.ask();
      }
      const refusal = this.questions > 1 ? 'never_ask_again' : 'denied';
      return Object.fromEntries(names.map((name) => [name, !isAboutPlace || this.isAllowed ? 'granted' : refusal]));
    },
  };

  private readonly here = () => ({
    coords: { latitude: 26.6477, longitude: 106.6302, accuracy: 10 },
    timestamp: Date.now(),
  });

  private onAndroid() {
    return {
      getCurrentPosition: (_options: object, found: Tell, failed: Tell) =>
        this.clock.later(() => (this.isAllowed ? found(this.here()) : failed(NOWHERE)), 1),
    };
  }

  /**
   * An iPhone answers `requestAuthorization` when something changes, and once after the app has first asked for anything;
   * a refusal it answers to each request for the position.
   */
  private onIphone() {
    const { clock } = this;
    let isKnown = false;
    let isWatched = false;
    let asking: { allowed: Tell; refused: Tell }[] = [];
    let requests: Request[] = [];
    const end = (tell: (request: Request) => void) => {
      for (const request of requests.splice(0)) {
        clock.clear(request.timer);
        tell(request);
      }
    };
    const look = () => {
      if (this.isAllowed) clock.later(() => end(({ found }) => found(this.here())), 300);
      else end(({ failed }) => failed(REFUSED));
    };
    const watch = () => {
      if (isWatched) return;
      isWatched = true;
      clock.later(() => {
        isKnown = true;
        for (const { allowed, refused } of asking.splice(0)) (this.isAllowed ? allowed : refused)(REFUSED);
        look();
      }, 1);
    };
    return {
      requestAuthorization: (allowed: Tell, refused: Tell) => {
        asking.push({ allowed, refused });
        watch();
      },
      getCurrentPosition: ({ timeout }: { timeout: number }, found: Tell, failed: Tell) => {
        const request: Request = { found, failed, timer: 0 };
        request.timer = clock.later(() => {
          requests = requests.filter((other) => other !== request);
          failed({ code: 3, message: 'Unable to fetch location within 15.0s.' });
        }, timeout);
        requests.push(request);
        watch();
        if (isKnown) look();
      },
    };
  }
}
