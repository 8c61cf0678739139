import { paint } from './draw';
import { food } from './food';
import { personOf } from './people';
import { box, place, SHADOW } from './shapes';

/** These stand for people in the app's own examples, and for what is sold in others: both find it at a fruit stand. */
const STANDS = [1, 3, 5, 8];
/** Those before this one stand for fruit in the same examples. */
const FIRST_MEAL = 7;

const DRINK = food.milkTea;
const DISHES = [food.burger, food.noodles, food.skewers, food.fruit];

/**
 * The pictures that stand in for a missing one are known by their numbers alone, and dishes of any name take them: so each
 * shows a table with a bit of everything, and always a drink.
 */
export function drawTable(number: number): string {
  const seed = String(number);
  if (STANDS.includes(number)) {
    const plates = [-126, 0, 126].map((x, index) => place(x, 124, 0, food.fruit(`${seed}-${index}`), 0.4));
    return paint(
      seed,
      place(0, -34, 0, personOf(seed), 1.3) +
        box(-210, 118, 420, 100, 0, '#B97745') +
        box(-210, 112, 420, 16, 0, '#D99A63') +
        plates.join(''),
    );
  }
  if (number < FIRST_MEAL) return paint(seed, food.fruit(seed));
  const meal = [DRINK, ...DISHES.filter((_dish, index) => index !== number % DISHES.length)];
  return paint(
    seed,
    box(-178, -170, 356, 356, 34, 'rgba(60,30,10,.2)', SHADOW) +
      box(-178, -178, 356, 356, 34, '#FFFBF4') +
      meal
        .map((draw, index) => {
          const corner = (index + Math.floor(number / DISHES.length)) % meal.length;
          return place(corner % 2 ? 86 : -86, corner > 1 ? 86 : -86, 0, draw(`${seed}-${index}`), 0.5);
        })
        .join(''),
  );
}
