import { readNumber } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';
import { refreshConsumerAccount } from '../../services/session/consumerAccount';
import { useAppSelector } from '../../store/useAppSelector';

interface Diamonds {
  /** Null until the balance has loaded. This isn't the same as 0. */
  balance: number | null;
  failure?: string;
  reload: () => Promise<void>;
}

/**
 * Returns the user's diamonds (loyalty points) from the global store. Reloads them each time the screen becomes
 * visible.
 */
export function useDiamondBalance(): Diamonds {
  const { failure, reload } = useScreenData(refreshConsumerAccount, { whenEmpty: 'failed' });
  const account = useAppSelector(({ user }) => user.consumerAccount);
  return { balance: account && (readNumber(account.diamond_balance) ?? 0), failure, reload };
}
