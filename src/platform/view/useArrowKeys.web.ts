import { useEffect, useEffectEvent } from 'react';

import type { useArrowKeys as onPhones } from './useArrowKeys';

const STEPS: Partial<Record<string, 1 | -1>> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 };

/** Lets the user move the focused slider with the arrow keys and the End key. */
export const useArrowKeys: typeof onPhones = (slider, { onStep, onEnd }) => {
  const press = useEffectEvent((event: KeyboardEvent) => {
    const step = STEPS[event.key];
    if (!step && event.key !== 'End') return;
    // Otherwise, the key would also scroll the page.
    event.preventDefault();
    if (step) onStep(step);
    else onEnd();
  });
  useEffect(() => {
    const element = slider.current as unknown as HTMLElement;
    const listen = (event: KeyboardEvent) => press(event);
    element.addEventListener('keydown', listen);
    return () => element.removeEventListener('keydown', listen);
  }, [slider]);
};
