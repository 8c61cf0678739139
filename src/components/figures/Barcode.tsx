import { Path, Svg } from 'react-native-svg';

import { getBarcodeWidths } from './getBarcodeWidths';

interface Props {
  /** Must have an even number of digits. */
  digits: string;
  /** Accessibility label: what the code is for. */
  label: string;
}

const MODULE = 2;
const HEIGHT = 120;

/** A barcode that shops scan at the checkout. Place it on a white card: scanners need a white margin. */
export function Barcode({ digits, label }: Props) {
  let x = 0;
  let bars = '';
  for (const [index, modules] of getBarcodeWidths(digits).entries()) {
    if (index % 2 === 0) bars += `M${x} 0h${modules * MODULE}v${HEIGHT}h${-modules * MODULE}z`;
    x += modules * MODULE;
  }
  return (
    <Svg accessibilityRole="image" accessibilityLabel={label} width={x} height={HEIGHT} viewBox={`0 0 ${x} ${HEIGHT}`}>
      <Path d={bars} fill="#000" />
    </Svg>
  );
}
