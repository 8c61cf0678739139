const STEP_COUNT = 4;

/**
 * Returns a scale of four equal, round steps up to the highest value or a little more: for 71 it is 0, 20, 40, 60, 80.
 */
export function getChartScale(highest: number): { max: number; steps: number[] } {
  const minStep = Math.max(1, highest / STEP_COUNT);
  const power = 10 ** Math.floor(Math.log10(minStep));
  const step = Math.ceil([1, 2, 2.5, 5, 10].find((factor) => factor * power >= minStep)! * power);
  return { max: step * STEP_COUNT, steps: Array.from({ length: STEP_COUNT + 1 }, (_, index) => index * step) };
}
