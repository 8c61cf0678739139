import { readNumber } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';
import { refreshConsumerAccount } from '../../services/session/consumerAccount';
import { useAppSelector } from '../../store/useAppSelector';

interface Diamonds {
  /** Null as long as nobody knows: that isn't 0. */
  balance: number | null;
  failure?: string;
  reload: () => Promise<void>;
}

/** The diamonds of the signed-in user, the same on every screen, brought up to date when this one comes to the front. */
export function useDiamonds(): Diamonds {
  const { failure, reload } = useScreenData(refreshConsumerAccount, { whenEmpty: 'failed' });
  const account = useAppSelector(({ user }) => user.consumerAccount);
  return { balance: account && (readNumber(account.diamond_balance) ?? 0), failure, reload };
}
