import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { LoadedContent } from '../../components/page/LoadedContent';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import type { ScreenData } from '../../hooks/useScreenData';

interface Props<T> {
  title: string;
  /** What the form begins with. */
  of: Pick<ScreenData<T>, 'data' | 'failure' | 'isSignedOut' | 'reload'>;
  /** Draws the whole page, with its own header. */
  children: (data: T) => React.ReactNode;
}

/**
 * The page of a form that begins with what is stored. It stays open once it is, also while a session that has ended in
 * the middle is renewed: whoever signs in again finds what they have typed.
 */
export function StoredForm<T>({ title, of, children }: Props<T>) {
  const [last, setLast] = useState(of.data);
  if (of.data !== undefined && of.data !== last) setLast(of.data);
  const data = of.data ?? last;
  const isHidden = of.isSignedOut || data === undefined;
  return (
    <>
      {isHidden && (
        <Screen header={<ScreenHeader title={title} />}>
          <LoadedContent
            screenData={{ ...of, data: undefined }}
            skeleton={<BlocksSkeleton heights={[280, 200, 200]} />}
          >
            {() => null}
          </LoadedContent>
        </Screen>
      )}
      {data !== undefined && <View style={isHidden ? styles.hidden : styles.form}>{children(data)}</View>}
    </>
  );
}

const styles = StyleSheet.create({ form: { flex: 1 }, hidden: { display: 'none' } });
