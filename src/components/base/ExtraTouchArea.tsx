/** Phones don't need this component: there, `hitSlop` enlarges the touch area of a button. */
export const ExtraTouchArea: React.ComponentType<{ margin: number }> = () => null;
