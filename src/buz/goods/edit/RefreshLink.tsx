import { Spinner } from '../../../components/base/Spinner';
import { TextLink } from '../../../components/controls/TextLink';
import { useOneAtATime } from '../../../hooks/useOneAtATime';

interface Props {
  /** Part of the accessibility label, since several fields have this link. */
  fieldLabel: string;
  onPress: () => Promise<void>;
}

/** Loads the options of a field again, for example after the user has changed the menu in the shop settings. */
export function RefreshLink({ fieldLabel, onPress }: Props) {
  const { busy, run } = useOneAtATime();
  return busy ? (
    <Spinner size={18} />
  ) : (
    <TextLink label="刷新" labelSuffix={fieldLabel} onPress={() => void run(onPress)} />
  );
}
