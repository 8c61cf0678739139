import { StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { encode } from 'uqr';

import { useScreenSize } from '../../hooks/useScreenSize';
import { Skeleton, SkeletonBlock } from '../page/Skeleton';
import { radius } from '../tokens';

interface Props {
  /** What a scanner reads; nothing while it is on its way. */
  text: string | undefined;
  /** What the code is for, for those who hear the screen. */
  label: string;
  /** Half the screen unless told otherwise. */
  size?: number;
  /** Said until then. */
  waiting?: string;
}

/** A code to be scanned from the screen or from paper. It needs white around it: put it on a card. */
export function QrCode({ text, label, size, waiting = '二维码加载中，请稍候' }: Props) {
  const { phoneWidth } = useScreenSize();
  const side = size ?? Math.round(phoneWidth / 2);
  if (text) {
    const code = encode(text, { border: 0, ecc: 'M' });
    return (
      <View accessible accessibilityRole="image" accessibilityLabel={label} style={[styles.code, { width: side }]}>
        <Svg width="100%" height="100%" viewBox={`0 0 ${code.size} ${code.size}`}>
          <Path d={darkRuns(code.data)} fill="#000" />
        </Svg>
      </View>
    );
  }
  return (
    <Skeleton label={waiting}>
      <SkeletonBlock width={side} height={side} corner={radius.s} />
    </Skeleton>
  );
}

/** One outline for the whole code: points drawn one by one would leave hairlines between them. */
const darkRuns = (rows: boolean[][]): string =>
  rows
    .flatMap((row, y) =>
      row.map((dark, x) => {
        if (!dark || row[x - 1]) return '';
        const end = row.indexOf(false, x);
        const length = (end < 0 ? row.length : end) - x;
        return `M${x} ${y}h${length}v1h${-length}z`;
      }),
    )
    .join('');

const styles = StyleSheet.create({
  // Cut at an edge, it can't be read.
  code: { maxWidth: '100%', aspectRatio: 1 },
});
