interface Props {
  children: React.ReactNode;
}

/**
 * Additional options for the stack and tab navigators. Phones need none, since they keep the screens below the current
 * one.
 */
export const stackOptions = {};
export const bottomTabsOptions = {};

/** Wraps each screen. Only browsers need it, to hide the screens below the current one. */
export const ScreenContainer = ({ children }: Props) => children;
