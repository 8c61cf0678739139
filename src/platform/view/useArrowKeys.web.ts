import { useEffect, useEffectEvent } from 'react';

import type { useArrowKeys as onPhones } from './useArrowKeys';

const STEPS: Partial<Record<string, 1 | -1>> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 };

/** Moves a slider that has the focus by the arrows and End. */
export const useArrowKeys: typeof onPhones = (slider, { onStep, onEnd }) => {
  const press = useEffectEvent((event: KeyboardEvent) => {
    const step = STEPS[event.key];
    if (!step && event.key !== 'End') return;
    // The page around it would scroll.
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
