/**
 * Browsers tell a click with the other mouse button, the menu key, or a long press; Shift and Enter do the same on
 * keyboards without that key. Phones have none of these.
 */
export const secondaryClick = (onClick: () => void): object => ({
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
