/** Phones don't need this component: there, `aria-busy` is enough for screen readers. */
export const AriaDisabled = () => null;
