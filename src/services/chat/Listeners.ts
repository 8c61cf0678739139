import { imWarn } from './chatLog';

/**
 * Callbacks that are called in the order in which they were added. If one throws an error, the others are still called.
 */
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

  /** Waits for each callback to finish before it calls the next one. */
  async notifyInOrder(event: Event): Promise<void> {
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
