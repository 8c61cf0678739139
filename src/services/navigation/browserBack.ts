import type { StackRouterOverride, TabRouterOverride } from './browserBack.types';

/** Does nothing on phones, where dialogs and bottom sheets handle the back button themselves. */
export const useBrowserBack = (_isOpen: boolean, _onBack: () => void, _isGlobal?: boolean): void => {};

export const browserStackRouter: StackRouterOverride = undefined;
export const browserTabRouter: TabRouterOverride = undefined;

/** Needed only in browsers, which go back before the app can ask the user. Phones don't have to wait. */
export const waitForBrowserHistory = (): Promise<void> | undefined => undefined;
