/** Browsers tell a click with the other mouse button, the menu key, or a long press; phones have none of these. */
export const secondaryClick = (onClick: (event: MouseEvent) => void): object => ({
  onContextMenu: (event: MouseEvent) => {
    event.preventDefault();
    onClick(event);
  },
});
