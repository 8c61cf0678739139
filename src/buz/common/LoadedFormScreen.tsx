import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { LoadableContent } from '../../components/page/LoadableContent';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import type { ScreenData } from '../../hooks/useScreenData';

interface Props<T> {
  title: string;
  /** Result of `useScreenData`, with the data that the form starts with. */
  screenData: Pick<ScreenData<T>, 'data' | 'failure' | 'isSignedOut' | 'reload'>;
  /** Renders the whole screen, including its header. */
  children: (data: T) => React.ReactNode;
}

/**
 * A screen that loads data and then shows a form to edit it.
 *
 * The form stays mounted if the session expires: it is only hidden until the user has signed in again, so that their
 * input isn't lost.
 */
export function LoadedFormScreen<T>({ title, screenData, children }: Props<T>) {
  const [lastData, setLastData] = useState(screenData.data);
  if (screenData.data !== undefined && screenData.data !== lastData) setLastData(screenData.data);
  const data = screenData.data ?? lastData;
  const isHidden = screenData.isSignedOut || data === undefined;
  return (
    <>
      {isHidden && (
        <Screen header={<ScreenHeader title={title} />}>
          <LoadableContent
            screenData={{ ...screenData, data: undefined }}
            skeleton={<BlocksSkeleton heights={[280, 200, 200]} />}
          >
            {() => null}
          </LoadableContent>
        </Screen>
      )}
      {data !== undefined && <View style={isHidden ? styles.hidden : styles.form}>{children(data)}</View>}
    </>
  );
}

const styles = StyleSheet.create({ form: { flex: 1 }, hidden: { display: 'none' } });
