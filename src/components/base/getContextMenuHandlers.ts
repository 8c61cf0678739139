/**
 * Returns event handlers for browsers, which call `onClick` after a right-click, a long press or the menu key.
 * Shift+Enter does the same, for keyboards without a menu key.
 */
export const getContextMenuHandlers = (onClick: () => void): object => ({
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
