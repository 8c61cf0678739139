import type { RefObject } from 'react';

/** Returns nothing: phones restore the focus by themselves when a layer closes. */
export const getFocusHistory = (): unknown => undefined;

export const RestoreFocus = (_props: { to: RefObject<unknown> }) => null;
