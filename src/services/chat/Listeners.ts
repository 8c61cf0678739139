import { imWarn } from './chatLog';

/** Callbacks in the order in which they were added. One that fails doesn't keep the next from running. */
export class Listeners<Event = void> {
  private readonly callbacks = new Set<(event: Event) => unknown>();

  readonly add = (callback?: (event: Event) => unknown): void => {
    if (callback) this.callbacks.add(callback);
  };

  readonly remove = (callback?: (event: Event) => unknown): void => {
    if (callback) this.callbacks.delete(callback);
  };

  notify(event: Event): void {
    const callbacks = [...this.callbacks];
    for (const callback of callbacks) {
      try {
        callback(event);
      } catch (error) {
        imWarn('监听器出错:', error);
      }
    }
  }

  /** Each starts when the one before has finished. */
  async notifyInTurn(event: Event): Promise<void> {
    const callbacks = [...this.callbacks];
    for (const callback of callbacks) {
      try {
        await callback(event);
      } catch (error) {
        imWarn('监听器出错:', error);
      }
    }
  }
}
