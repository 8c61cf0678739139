import { StyleSheet } from 'react-native';

import type { ScreenData } from '../../hooks/useScreenData';
import { FadeIn } from '../base/FadeIn';
import { space } from '../tokens';
import { ErrorCard, ErrorState, SignedOutState } from './PageState';

interface Props<T> {
  screenData: Pick<ScreenData<T>, 'data' | 'failure' | 'isSignedOut' | 'reload'>;
  /** Shown while the data is loading. Make it as high as the content, so that the page doesn't jump. */
  skeleton: React.ReactNode;
  /**
   * For a part of a page that has other content, too: an error takes only one row, and signed-out users see nothing.
   */
  isPart?: boolean;
  children: (data: T) => React.ReactNode;
}

/**
 * Shows the data of `useScreenData`. Until the data has loaded, shows a skeleton, an error, or a request to sign in.
 */
export function LoadableContent<T>({
  screenData: { data, failure, isSignedOut, reload },
  skeleton,
  isPart,
  children,
}: Props<T>) {
  if (isSignedOut) return isPart ? null : <SignedOutState />;
  const Failure = isPart ? ErrorCard : ErrorState;
  if (data === undefined) return failure ? <Failure message={failure} onRetry={() => void reload()} /> : skeleton;
  return (
    <>
      {failure && <ErrorCard message={failure} onRetry={() => void reload()} />}
      <FadeIn style={isPart ? styles.part : styles.page}>{children(data)}</FadeIn>
    </>
  );
}

const styles = StyleSheet.create({
  // Same gap as between the cards of a page.
  part: { gap: space.l },
  // Fills the page even if the content is short.
  page: { flexGrow: 1, flexShrink: 1, gap: space.l },
});
