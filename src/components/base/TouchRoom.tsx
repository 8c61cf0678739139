/** Phones take a touch beside the drawing by `hitSlop`. */
export const TouchRoom: React.ComponentType<{ around: number }> = () => null;
