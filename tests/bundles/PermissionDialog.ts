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
   * Shows the dialog until the user answers. The app's explanation must be visible before the dialog opens: while it is
   * open, the app's timers pause, and the app renders nothing new.
   */
  async show(): Promise<void> {
    this.shownCount += 1;
    if (!this.isPurposeVisible())
      this.reportError(new Error("Android asks for a permission, but the app doesn't explain why"));
    this.clock.isAppInBackground = true;
    await new Promise((resolve) => this.clock.setSystemTimeout(resolve, ANSWER_DELAY_MS));
    this.clock.isAppInBackground = false;
  }

  isPurposeVisible(): boolean {
    return [...this.screen.getTexts(), ...this.screen.getTextsBehind()].some((text) => PURPOSE_TEXT.test(text));
  }
}
