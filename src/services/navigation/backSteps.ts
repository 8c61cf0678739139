import type { StackRouting, TabRouting } from './backSteps.types';

/** A phone's own layers hear its back button themselves, the innermost first. */
export const useBackStep = (_isOpen: boolean, _goBack: () => void, _stays?: boolean): void => {};

export const stackWithLayers: StackRouting = undefined;
export const tabsUnderLayers: TabRouting = undefined;

/** Until a page that was asked whether it may go stands where it stood. */
export const backInPlace = (): Promise<void> | undefined => undefined;
