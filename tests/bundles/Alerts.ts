import type { Clock } from './Clock';

type Tell = (...answer: unknown[]) => void;

interface Alert {
  words: string;
  buttons: { text: string; press: () => void }[];
}

interface IphonesAlert {
  title: string;
  message: string;
  buttons: Record<string, string>[];
}

const ANDROID = { buttonClicked: 'buttonClicked', dismissed: 'dismissed' };
/** Their keys on Android, in the order in which they stand there. */
const PLACES = { buttonNeutral: -3, buttonNegative: -2, buttonPositive: -1 };

/** The phone's own alerts, which lie above everything that the app draws. */
export class Alerts {
  private readonly standing: Alert[] = [];

  constructor(private readonly clock: Clock) {}

  /** Title and message of the uppermost. */
  get words(): string | undefined {
    return this.standing.at(-1)?.words;
  }

  /** Presses a button of the uppermost, and tells whether there is one that is called so. */
  press(text: string): boolean {
    const button = this.standing.at(-1)?.buttons.find((each) => each.text === text);
    button?.press();
    return button !== undefined;
  }

  private readonly stand = (title: string, message: string, buttons: [text: string, answer: () => void][]) => {
    const alert: Alert = { words: `${title} ${message}`, buttons: [] };
    const close = (answer: () => void) => {
      this.standing.splice(this.standing.indexOf(alert), 1);
      this.clock.later(answer, 1);
    };
    alert.buttons = buttons.map(([text, answer]) => ({ text, press: () => close(answer) }));
    this.standing.push(alert);
    return close;
  };

  /** Android lets one stand, and closes it for the next. What comes while people are elsewhere is lost without a word. */
  readonly DialogManagerAndroid = {
    getConstants: () => ({ ...ANDROID, ...PLACES }),
    showAlert: ({ title, message, ...texts }: Record<string, string>, _failed: Tell, tell: Tell) => {
      if (this.clock.isAway) return;
      this.closeFormer();
      const names = Object.entries(PLACES).filter(([name]) => texts[name]);
      const close = this.stand(
        title!,
        message!,
        names.map(([name, key]) => [texts[name]!, () => tell(ANDROID.buttonClicked, key)]),
      );
      this.closeFormer = () => {
        this.closeFormer = () => {};
        if (this.standing.length > 0) close(() => tell(ANDROID.dismissed));
      };
    },
  };
  private closeFormer = () => {};

  /** On an iPhone they lie on each other. */
  readonly AlertManager = {
    alertWithArgs: ({ title, message, buttons }: IphonesAlert, tell: Tell) =>
      void this.stand(
        title,
        message,
        buttons.flatMap(Object.entries).map(([key, text]) => [text, () => tell(Number(key), '')]),
      ),
  };
}
