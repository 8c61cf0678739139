import { StyleSheet } from 'react-native';

import type { ScreenData } from '../../hooks/useScreenData';
import { Appear } from '../base/Appear';
import { space } from '../tokens';
import { ErrorCard, ErrorState, SignedOutState } from './PageState';

interface Props<T> {
  of: Pick<ScreenData<T>, 'data' | 'failure' | 'signedOut' | 'reload'>;
  /** Pale shapes in the place of what comes, and as high. */
  skeleton: React.ReactNode;
  /** Other things stand on the page, too: a failure takes no more than a row, and guests see nothing of it. */
  isPart?: boolean;
  children: (data: T) => React.ReactNode;
}

/** Draws what `useScreenData` has loaded, or says how it stands: on its way, failed, or for people who are signed in. */
export function LoadedContent<T>({ of: { data, failure, signedOut, reload }, skeleton, isPart, children }: Props<T>) {
  if (signedOut) return isPart ? null : <SignedOutState />;
  const Failure = isPart ? ErrorCard : ErrorState;
  if (data === undefined) return failure ? <Failure message={failure} onRetry={() => void reload()} /> : skeleton;
  return (
    <>
      {failure && <ErrorCard message={failure} onRetry={() => void reload()} />}
      <Appear style={isPart ? styles.part : styles.page}>{children(data)}</Appear>
    </>
  );
}

const styles = StyleSheet.create({
  // With the distance between cards, as the page around it.
  part: { gap: space.l },
  // As high as there is room, too.
  page: { flexGrow: 1, flexShrink: 1, gap: space.l },
});
