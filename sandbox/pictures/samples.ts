import { paint } from './draw';
import { food, strawberry, type Drawing } from './food';
import { groceries, orange } from './groceries';
import { drawPerson, personOf } from './people';
import { box, path, place, times } from './shapes';

const { burger, fruit, milkTea, noodles, skewers } = food;

/** Two things that are sold as one. */
const together =
  (one: Drawing, other: Drawing): Drawing =>
  (seed) =>
    place(-78, -14, 0, one(seed), 0.66) + place(86, 34, 0, other(seed), 0.66);

/** Whoever grows and sells fruit, behind the counter of their stall. */
const stall: Drawing = (seed) =>
  place(0, -6, 0, personOf(`fruit ${seed}`), 1.15) +
  times(8, (index) => path(`M${-200 + index * 50}-200h50v52a25 25 0 0 1-50 0z`, index % 2 ? '#FFFFFF' : '#F2703D')) +
  times(7, (index) =>
    place(-168 + index * 56, 102 + (index % 2) * 8, index * 50, index % 3 ? orange : strawberry, 0.8),
  ) +
  box(-200, 124, 400, 76, 0, '#C99558') +
  box(-200, 124, 400, 12, 0, '#DDB078');

/** The app's samples name the number of their picture; under it stands here what they are called. */
const SAMPLES: Record<number, Drawing> = {
  // Fruit that is bought together, and who tells of it.
  1: stall,
  2: fruit,
  3: stall,
  // Navel oranges.
  4: groceries.oranges,
  5: stall,
  6: groceries.cutOranges,
  // The storefront's goods.
  11: groceries.strawberries,
  12: groceries.beef,
  13: groceries.dumplings,
  14: groceries.detergent,
  15: groceries.vegetables,
  16: groceries.milk,
  // Takeaway: two shops with their dishes, and the deals.
  21: together(burger, groceries.friedChicken),
  22: burger,
  23: groceries.friedChicken,
  24: skewers,
  25: together(burger, groceries.lemonTea),
  26: together(burger, milkTea),
  27: together(groceries.lemonTea, burger),
  31: milkTea,
  32: together(burger, burger),
  33: skewers,
  34: noodles,
  35: groceries.chilliChicken,
  36: burger,
  37: together(milkTea, milkTea),
  // What a factory makes.
  50: groceries.sauce,
  51: groceries.tea,
  52: groceries.juice,
  53: groceries.coasters,
  54: noodles,
  55: groceries.cushion,
};

/** People who have written a review, and the one who looks at the app. */
const FACES = ['8', '17', '18'];

export function drawSample(number: string): string | undefined {
  if (FACES.includes(number)) return drawPerson(`sample ${number}`);
  const draw = SAMPLES[Number(number)];
  return draw && paint(`sample ${number}`, draw(number));
}
