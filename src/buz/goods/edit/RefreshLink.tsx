import { Spinner } from '../../../components/base/Spinner';
import { TextLink } from '../../../components/controls/TextLink';
import { useOneAtATime } from '../../../hooks/useOneAtATime';

/** Asks anew for what a field offers, such as a menu that was set elsewhere just now. */
export function RefreshLink({ onPress }: { onPress: () => Promise<void> }) {
  const { busy, run } = useOneAtATime();
  return busy ? <Spinner size={18} /> : <TextLink label="刷新" onPress={() => void run(onPress)} />;
}
