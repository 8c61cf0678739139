import type { Clock } from './Clock';

type Callback = (...answer: unknown[]) => void;

interface Alert {
  text: string;
  buttons: { text: string; press: () => void }[];
}

interface IosAlertOptions {
  title: string;
  message: string;
  buttons: Record<string, string>[];
}

const ANDROID_RESULTS = { buttonClicked: 'buttonClicked', dismissed: 'dismissed' };
/** Android's numbers for the buttons, in the order in which the dialog shows them. */
const BUTTON_KEYS = { buttonNeutral: -3, buttonNegative: -2, buttonPositive: -1 };

/** Imitates the phone's own alerts, which appear above everything that the app renders. */
export class NativeAlerts {
  private readonly openAlerts: Alert[] = [];

  constructor(private readonly clock: Clock) {}

  /** Title and message of the topmost alert, or undefined if none is open. */
  get text(): string | undefined {
    return this.openAlerts.at(-1)?.text;
  }

  /** Presses a button of the topmost alert. Returns false if there is no such button. */
  press(text: string): boolean {
    const button = this.openAlerts.at(-1)?.buttons.find((each) => each.text === text);
    button?.press();
    return button !== undefined;
  }

  private readonly show = (title: string, message: string, buttons: [text: string, answer: () => void][]) => {
    const alert: Alert = { text: `${title} ${message}`, buttons: [] };
    const close = (onPress: () => void) => {
      this.openAlerts.splice(this.openAlerts.indexOf(alert), 1);
      this.clock.setSystemTimeout(onPress, 1);
    };
    alert.buttons = buttons.map(([text, onPress]) => ({ text, press: () => close(onPress) }));
    this.openAlerts.push(alert);
    return close;
  };

  /**
   * Android shows only one alert at a time: a new alert closes the previous one. Alerts that the app opens in the
   * background are lost without an error.
   */
  readonly DialogManagerAndroid = {
    getConstants: () => ({ ...ANDROID_RESULTS, ...BUTTON_KEYS }),
    showAlert: ({ title, message, ...texts }: Record<string, string>, _onError: Callback, callback: Callback) => {
      if (this.clock.isAppInBackground) return;
      this.closePrevious();
      const names = Object.entries(BUTTON_KEYS).filter(([name]) => texts[name]);
      const close = this.show(
        title!,
        message!,
        names.map(([name, key]) => [texts[name]!, () => callback(ANDROID_RESULTS.buttonClicked, key)]),
      );
      this.closePrevious = () => {
        this.closePrevious = () => {};
        if (this.openAlerts.length > 0) close(() => callback(ANDROID_RESULTS.dismissed));
      };
    },
  };
  private closePrevious = () => {};

  /** iPhones show several alerts above each other. */
  readonly AlertManager = {
    alertWithArgs: ({ title, message, buttons }: IosAlertOptions, callback: Callback) =>
      void this.show(
        title,
        message,
        buttons.flatMap(Object.entries).map(([key, text]) => [text, () => callback(Number(key), '')]),
      ),
  };
}
