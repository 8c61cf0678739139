import { StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { encode } from 'uqr';

import { useScreenSize } from '../../hooks/useScreenSize';
import { Skeleton, SkeletonBlock } from '../page/Skeleton';
import { radius } from '../tokens';

interface Props {
  /** Content of the code, such as a link. Undefined while it is loading. */
  text: string | undefined;
  /** Accessibility label: what the code is for. */
  label: string;
  /** Half the width of the phone by default. */
  size?: number;
  /** Read by screen readers until the code has loaded. */
  loadingText?: string;
}

/** A QR code to scan from the screen or from paper. Place it on a white card: scanners need a white margin. */
export function QrCode({ text, label, size, loadingText = '二维码加载中，请稍候' }: Props) {
  const { phoneWidth } = useScreenSize();
  const codeWidth = size ?? Math.round(phoneWidth / 2);
  if (text) {
    const code = encode(text, { border: 0, ecc: 'M' });
    return (
      <View accessible accessibilityRole="image" accessibilityLabel={label} style={[styles.code, { width: codeWidth }]}>
        <Svg width="100%" height="100%" viewBox={`0 0 ${code.size} ${code.size}`}>
          <Path d={getDarkRunsPath(code.data)} fill="#000" />
        </Svg>
      </View>
    );
  }
  return (
    <Skeleton label={loadingText}>
      <SkeletonBlock width={codeWidth} height={codeWidth} borderRadius={radius.s} />
    </Skeleton>
  );
}

/** Returns a single SVG path for the whole code: separate squares would have thin gaps between them. */
const getDarkRunsPath = (rows: boolean[][]): string =>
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
  // Shrink the code to fit a narrow screen: a code that is cut off can't be scanned.
  code: { maxWidth: '100%', aspectRatio: 1 },
});
