/*
 * Draws a sample identity card, front or back, as vector shapes at whatever width the caller asks
 * for. The background and a pale wave are common to both sides, and `side` picks the details
 * painted on top. Both sides use the coordinates of the 320 by 200 view box, so a width of 240
 * gives a height of 150 without distortion.
 */
import { Circle, Defs, LinearGradient, Path, Rect, Stop, Svg } from 'react-native-svg';

interface Props {
  side?: 'front' | 'back';
  width: number;
}

/** A drawing of an identity card, which shows users what to photograph. */
export const IdCardIllustration = ({ side = 'front', width }: Props) => (
  <Svg aria-hidden width={width} height={width * 0.625} viewBox="0 0 320 200" strokeLinecap="round">
    <Defs>
      <LinearGradient id="idCard" x1="0" y1="0" x2="1" y2="1">
        <Stop stopColor="#E6F3F1" />
        <Stop offset="1" stopColor="#C9DFEA" />
      </LinearGradient>
    </Defs>
    <Rect width="320" height="200" rx="14" fill="url(#idCard)" />
    <Path d="M0 150q80-46 160-10t160-24v70a14 14 0 0 1-14 14H14a14 14 0 0 1-14-14z" fill="#FFF" opacity={0.38} />
    {side === 'front' ? <Front /> : <Back />}
  </Svg>
);

/**
 * The paths set no fill and would get the default black one, but straight strokes enclose no area,
 * so nothing shows. A bent stroke here would need `fill="none"`.
 */
const Front = () => (
  <>
    <Path
      d="M28 40h30M74 40h54M28 68h30M74 68h20M112 68h30M28 96h30M74 96h92M28 124h30M74 124h108M74 142h70"
      stroke="#8FA9B3"
      strokeWidth={7}
    />
    <Path d="M28 172h58M104 172h160" stroke="#5C7A86" strokeWidth={9} />
    <Rect x="208" y="28" width="84" height="112" rx="10" fill="#F7FBFC" />
    <Circle cx="250" cy="76" r="21" fill="#F2C3A0" />
    <Path d="M228 72q2-26 22-26t22 26q-8-12-22-12t-22 12z" fill="#3A2A22" />
    <Path d="M216 140q2-36 34-36t34 36z" fill="#2F7F73" />
  </>
);

const Back = () => (
  <>
    <Circle cx="62" cy="62" r="26" fill="#E8795A" />
    <Path d="M108 48h150M108 76h110" stroke="#5C7A86" strokeWidth={10} />
    <Path d="M70 146h52M146 146h120" stroke="#8FA9B3" strokeWidth={8} />
  </>
);
