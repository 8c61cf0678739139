import type { RefObject } from 'react';

/** What has the focus. Phones give it back by themselves when a layer closes. */
export const focused = (): unknown => undefined;

export const FocusReturn = (_props: { to: RefObject<unknown> }) => null;
