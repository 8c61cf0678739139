import type { Clock } from './Clock';
import type { Screen } from './Screen';

/** As long as people think about it. */
const ANSWERED_MS = 1000;

/** What stands beside the question of an Android phone, as in "相机权限：用于…". */
const PURPOSE = /权限：.*用于/;

/** An Android phone asks whether the app may use something, and doesn't say what for. */
export class Question {
  asked = 0;

  constructor(
    private readonly clock: Clock,
    private readonly screen: Screen,
    private readonly report: (error: unknown) => void,
  ) {}

  /** Meanwhile the app's timers rest, and nothing new of it is drawn: what isn't there yet, nobody reads. */
  async ask(): Promise<void> {
    this.asked += 1;
    if (!this.isExplained()) this.report(new Error('Android asks, and nothing says what for'));
    this.clock.isAway = true;
    await new Promise((resolve) => this.clock.later(resolve, ANSWERED_MS));
    this.clock.isAway = false;
  }

  /** Whether the screen says what the app wants something for. */
  isExplained(): boolean {
    return [...this.screen.words(), ...this.screen.wordsBehind()].some((words) => PURPOSE.test(words));
  }
}
