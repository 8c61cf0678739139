import { Spinner } from '../../../components/base/Spinner';
import { TextLink } from '../../../components/controls/TextLink';
import { useOneAtATime } from '../../../hooks/useOneAtATime';

interface Props {
  /** The field's name. */
  about: string;
  onPress: () => Promise<void>;
}

/** Asks anew for what a field offers, such as a menu that was set elsewhere just now. */
export function RefreshLink({ about, onPress }: Props) {
  const { busy, run } = useOneAtATime();
  return busy ? <Spinner size={18} /> : <TextLink label="刷新" labelSuffix={about} onPress={() => void run(onPress)} />;
}
