import { useEffect, useEffectEvent, useRef } from 'react';

import { announce } from '../platform/view/announce';
import { useInFront } from '../services/navigation/useInFront';
import { nameOf, type Question } from './question';

/** Whoever types goes on before this. */
const SETTLE_MS = 800;

/**
 * Says how much there is for another search or filter, to people who listen: it comes without a sign. `count` is missing
 * while the answer is on its way. What a page opens with is not said.
 */
export function useResults(question: Question, count: number | undefined, more = false): void {
  const inFront = useInFront();
  const key = nameOf(question);
  const told = useRef(key);
  const tell = useEffectEvent((found: number) => {
    told.current = key;
    if (inFront) announce(found === 0 ? '没有结果' : more ? `前 ${found} 条结果` : `${found} 条结果`);
  });
  useEffect(() => {
    if (count === undefined || told.current === key) return undefined;
    const timer = setTimeout(() => tell(count), SETTLE_MS);
    return () => clearTimeout(timer);
  }, [key, count]);
}
