import { Path, Svg } from 'react-native-svg';

import { code128 } from './code128';

interface Props {
  /** An even number of them. */
  digits: string;
  /** What the code is for, for those who hear the screen. */
  label: string;
}

const MODULE = 2;
const HEIGHT = 120;

/** Digits for the scanners of a till. It needs white around it: put it on a card. */
export function Barcode({ digits, label }: Props) {
  let x = 0;
  let bars = '';
  for (const [index, modules] of code128(digits).entries()) {
    if (index % 2 === 0) bars += `M${x} 0h${modules * MODULE}v${HEIGHT}h${-modules * MODULE}z`;
    x += modules * MODULE;
  }
  return (
    <Svg accessibilityRole="image" accessibilityLabel={label} width={x} height={HEIGHT} viewBox={`0 0 ${x} ${HEIGHT}`}>
      <Path d={bars} fill="#000" />
    </Svg>
  );
}
