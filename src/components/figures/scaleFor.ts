const STEPS = 4;

/** Four steps in round numbers that reach the highest value: 71 gives 0, 20, 40, 60, 80. */
export function scaleFor(highest: number): { top: number; steps: number[] } {
  const least = Math.max(1, highest / STEPS);
  const power = 10 ** Math.floor(Math.log10(least));
  const step = Math.ceil([1, 2, 2.5, 5, 10].find((factor) => factor * power >= least)! * power);
  return { top: step * STEPS, steps: Array.from({ length: STEPS + 1 }, (_, index) => index * step) };
}
