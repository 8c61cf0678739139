import { createStore } from 'zustand/vanilla';

/** Always `false`: only the phone app shows a message while a picked file is loading. */
export const isMediaLoading = createStore(() => false);

export const openPicker = <Chosen>(open: () => Promise<Chosen>): Promise<Chosen | undefined> => open();
