import type { Clock } from './Clock';
import type { Screen } from './Screen';

/** How long the user takes to answer. */
const ANSWER_DELAY_MS = 1000;

/**
 * The explanation that the app must show beside Android's dialog, such as "相机权限：用于…" (camera permission: used for …).
 */
const PURPOSE_TEXT = /权限：.*用于/;

/**
 * Imitates Android's permission dialog. Android doesn't say why the app needs the permission, so the app must explain
 * it.
 */
export class PermissionDialog {
  shownCount = 0;

  constructor(
    private readonly clock: Clock,
    private readonly screen: Screen,
    private readonly reportError: (error: unknown) => void,
  ) {}

  /**
   * While the dialog is open, the app renders nothing new, and its timers pause. The explanation must therefore be
   * visible before.
   */
  async show(): Promise<void> {
    this.shownCount += 1;
    if (!this.isPurposeVisible()) this.reportError(new Error('Android asks, and nothing says what for'));
    this.clock.isAppInBackground = true;
    await new Promise((resolve) => this.clock.setSystemTimeout(resolve, ANSWER_DELAY_MS));
    this.clock.isAppInBackground = false;
  }

  isPurposeVisible(): boolean {
    return [...this.screen.getTexts(), ...this.screen.getTextsBehind()].some((text) => PURPOSE_TEXT.test(text));
  }
}
