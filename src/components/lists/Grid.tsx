import { Children } from 'react';
import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { space } from '../tokens';

interface Props {
  columns: number;
  gap?: keyof typeof space;
  children: React.ReactNode;
}

/** Lays out its children in columns of equal width. A very narrow screen has half as many columns. */
export function Grid({ columns, gap = 'm', children }: Props) {
  const { isVeryNarrow } = useScreenSize();
  const width = `${100 / (isVeryNarrow ? Math.ceil(columns / 2) : columns)}%` as const;
  const half = space[gap] / 2;
  return (
    <View style={[styles.tiles, { margin: -half }]}>
      {Children.map(children, (child) => child && <View style={{ width, padding: half }}>{child}</View>)}
    </View>
  );
}

const styles = StyleSheet.create({ tiles: { flexDirection: 'row', flexWrap: 'wrap' } });
