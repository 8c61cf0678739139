/**
 * Returns event handlers for a right-click, the menu key, a long press, or Shift+Enter, which replaces the menu key on
 * keyboards without one. They only work in browsers.
 */
export const secondaryClickHandlers = (onClick: () => void): object => ({
  onContextMenu: (event: MouseEvent) => {
    event.preventDefault();
    onClick();
  },
  onKeyDownCapture: (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || !event.shiftKey) return;
    event.preventDefault();
    event.stopPropagation();
    onClick();
  },
});
