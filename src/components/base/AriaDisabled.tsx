/**
 * In browsers, marks a busy button as disabled for screen readers. Phones don't need this component: there, `aria-busy`
 * is enough.
 */
export const AriaDisabled = () => null;
