import type { Question } from './Question';
import type { PhoneKind } from './reactNativeModules';

/** Leave to use something of the phone, such as its camera, as people give it. */
export class Permission {
  /**
   * People have allowed it "only this time", and that time is over: Android then calls it refused for good, until it is
   * asked for again.
   */
  isOver = false;

  private isGiven: boolean;

  /** On an iPhone, people have agreed long ago. */
  constructor(
    kind: PhoneKind,
    private readonly question: Question,
  ) {
    this.isGiven = kind === 'ios';
  }

  readonly get = async () => {
    if (this.isOver) return { status: 'denied', granted: false, canAskAgain: false, expires: 'never' };
    const status = this.isGiven ? 'granted' : 'undetermined';
    return { status, granted: this.isGiven, canAskAgain: true, expires: 'never' };
  };

  readonly request = async () => {
    if (this.isOver || !this.isGiven) await this.question.ask();
    this.isOver = false;
    this.isGiven = true;
    return this.get();
  };
}
