import { createStore } from 'zustand/vanilla';

/** A browser hands over at once what was chosen, and older ones don't tell when people change their mind. */
export const comingMedia = createStore(() => false);
export const oneChoice = <Chosen>(open: () => Promise<Chosen>): Promise<Chosen> => open();
