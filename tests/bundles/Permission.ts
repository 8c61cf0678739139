/** Leave to use the camera, as a phone gives it. */
export class Permission {
  /**
   * People have allowed it "only this time", and that time is over: Android then calls it refused for good, until it is
   * asked for again.
   */
  isOver = false;

  readonly get = async () =>
    this.isOver
      ? { status: 'denied', granted: false, canAskAgain: false, expires: 'never' }
      : { status: 'granted', granted: true, canAskAgain: true, expires: 'never' };

  readonly request = async () => {
    this.isOver = false;
    return this.get();
  };
}
