import { tell } from '../../platform/alerts/ask';
import type { Matter } from '../../platform/alerts/matter';
import type { Settled } from './deed';

type Undone = Exclude<Settled<unknown>, { outcome: 'done' }>;

/**
 * Tells people why a deed isn't done, and yields true unless it is. `refusal` is the title for what the platform has
 * refused; what nobody knows yet is no failure, and never stands under it. What was not sent they have read already.
 */
export function tellUndone(settled: Settled<unknown>, matter: Matter, refusal = '提示'): settled is Undone {
  if (settled.outcome === 'done') return false;
  if ('message' in settled && !settled.requiresLogin)
    tell(matter, settled.outcome === 'refused' ? refusal : '提示', settled.message);
  return true;
}
