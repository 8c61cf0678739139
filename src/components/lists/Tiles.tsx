import { Children } from 'react';
import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { space } from '../tokens';

interface Props {
  columns: number;
  gap?: keyof typeof space;
  children: React.ReactNode;
}

/** Things of one width side by side, in rows of one height. They share the room that there is. */
export function Tiles({ columns, gap = 'm', children }: Props) {
  const { isTight } = useScreenSize();
  const width = `${100 / (isTight ? Math.ceil(columns / 2) : columns)}%` as const;
  const half = space[gap] / 2;
  return (
    <View style={[styles.tiles, { margin: -half }]}>
      {Children.map(children, (child) => child && <View style={{ width, padding: half }}>{child}</View>)}
    </View>
  );
}

const styles = StyleSheet.create({ tiles: { flexDirection: 'row', flexWrap: 'wrap' } });
