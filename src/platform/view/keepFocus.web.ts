/** For a button that belongs to a field: without it, a browser takes the cursor away at the very press. */
export const keepFocus = { onMouseDown: (event: { preventDefault: () => void }) => event.preventDefault() };
