import { drawOnBackground } from './draw';
import { foodDrawings, strawberry, type DrawFunction } from './food';
import { groceryDrawings, orange } from './groceries';
import { drawHeadAndShoulders, drawPortrait } from './portraits';
import { box, path, place, repeat } from './shapes';

const { burger, fruit, milkTea, noodles, skewers } = foodDrawings;

/** Draws two products next to each other, for set meals. */
const together =
  (one: DrawFunction, other: DrawFunction): DrawFunction =>
  (seed) =>
    place(-78, -14, 0, one(seed), 0.66) + place(86, 34, 0, other(seed), 0.66);

/** Draws a fruit seller behind the counter of a stall. */
const stall: DrawFunction = (seed) =>
  place(0, -6, 0, drawHeadAndShoulders(`fruit ${seed}`), 1.15) +
  repeat(8, (index) => path(`M${-200 + index * 50}-200h50v52a25 25 0 0 1-50 0z`, index % 2 ? '#FFFFFF' : '#F2703D')) +
  repeat(7, (index) =>
    place(-168 + index * 56, 102 + (index % 2) * 8, index * 50, index % 3 ? orange : strawberry, 0.8),
  ) +
  box(-200, 124, 400, 76, 0, '#C99558') +
  box(-200, 124, 400, 12, 0, '#DDB078');

/** Pictures for the app's sample data, by the number in their URL. */
const SAMPLES: Record<number, DrawFunction> = {
  // Campaigns for fruit, and the sellers who promote them.
  1: stall,
  2: fruit,
  3: stall,
  4: groceryDrawings.oranges,
  5: stall,
  6: groceryDrawings.cutOranges,
  // Products in the sample shop.
  11: groceryDrawings.strawberries,
  12: groceryDrawings.beef,
  13: groceryDrawings.dumplings,
  14: groceryDrawings.detergent,
  15: groceryDrawings.vegetables,
  16: groceryDrawings.milk,
  // Takeaway: two restaurants, their dishes and their set meals.
  21: together(burger, groceryDrawings.friedChicken),
  22: burger,
  23: groceryDrawings.friedChicken,
  24: skewers,
  25: together(burger, groceryDrawings.lemonTea),
  26: together(burger, milkTea),
  27: together(groceryDrawings.lemonTea, burger),
  31: milkTea,
  32: together(burger, burger),
  33: skewers,
  34: noodles,
  35: groceryDrawings.chilliChicken,
  36: burger,
  37: together(milkTea, milkTea),
  // Products that factories sell.
  50: groceryDrawings.sauce,
  51: groceryDrawings.tea,
  52: groceryDrawings.juice,
  53: groceryDrawings.coasters,
  54: noodles,
  55: groceryDrawings.cushion,
};

/** The numbers of portraits: those of the authors of sample reviews, and of the user. */
const PORTRAIT_NUMBERS = ['8', '17', '18'];

export function drawSamplePicture(number: string): string | undefined {
  if (PORTRAIT_NUMBERS.includes(number)) return drawPortrait(`sample ${number}`);
  const draw = SAMPLES[Number(number)];
  return draw && drawOnBackground(`sample ${number}`, draw(number));
}
