import { useRef, useState } from 'react';
import { StyleSheet, View, type GestureResponderEvent, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScreenSize } from '../../hooks/useScreenSize';
import { cutOf, type WaitingCrop } from '../../platform/media/cropPhoto';
import { AppText } from '../base/AppText';
import { ImageFile } from '../base/ImageFile';
import { Button } from '../controls/Button';
import { IconButton } from '../controls/IconButton';
import { colors, space } from '../tokens';
import { Layer } from './Layer';
import { gripOf } from './Zoomable';

const GREATEST = 4;
/** What the buttons enlarge by: a mouse has no two fingers. */
const STEP = 1.25;
/** For the words above the frame and the buttons below it. */
const ROOM = 152;

const WHOLE = { scale: 1, x: 0, y: 0 };

export const CropPage = (crop: WaitingCrop) => (
  <Layer visible kind="cover" label={titleOf(crop)} onClose={() => crop.answer()}>
    <Cropping {...crop} />
  </Layer>
);

const titleOf = ({ shape }: WaitingCrop) => shape.title ?? '裁剪图片';

/** The photo moves and grows under a frame that stays. */
function Cropping(crop: WaitingCrop) {
  const { photo, shape, answer } = crop;
  const { width, height } = useScreenSize();
  const { top, bottom } = useSafeAreaInsets();
  const [view, setView] = useState(WHOLE);
  const start = useRef({ grip: { fingers: 0, apart: 1, x: 0, y: 0 }, view });

  const room = height - 2 * (ROOM + Math.max(top, bottom));
  const fit = Math.min((width - 2 * space.l) / shape.width, room / shape.height);
  const frame = { width: shape.width * fit, height: shape.height * fit };
  const fill = Math.max(frame.width / photo.width, frame.height / photo.height);
  const drawn = { width: photo.width * fill, height: photo.height * fill };

  /** The frame stays full. */
  const show = (next: typeof view) => {
    const scale = Math.min(GREATEST, Math.max(1, next.scale));
    setView({
      scale,
      x: within(next.x, (drawn.width * scale - frame.width) / 2),
      y: within(next.y, (drawn.height * scale - frame.height) / 2),
    });
  };
  const enlarge = (by: number) => show({ scale: view.scale * by, x: view.x * by, y: view.y * by });

  const take = (event: GestureResponderEvent) => void (start.current = { grip: gripOf(event, width, height), view });
  const move = (event: GestureResponderEvent) => {
    const now = gripOf(event, width, height);
    const { grip, view: from } = start.current;
    if (now.fingers !== grip.fingers) return take(event);
    const scale = Math.min(GREATEST, Math.max(1, (from.scale * now.apart) / grip.apart));
    // What lay between the fingers stays between them.
    const growth = scale / from.scale;
    show({ scale, x: now.x - (grip.x - from.x) * growth, y: now.y - (grip.y - from.y) * growth });
  };

  return (
    <View accessibilityViewIsModal style={styles.page}>
      <View
        style={[styles.stage, { touchAction: 'none' } as ViewStyle]}
        onStartShouldSetResponder={() => true}
        onResponderTerminationRequest={() => false}
        onResponderGrant={take}
        onResponderMove={move}
      >
        <View
          style={[drawn, { transform: [{ translateX: view.x }, { translateY: view.y }, { scale: view.scale }] }]}
          pointerEvents="none"
        >
          <ImageFile uri={photo.uri} fit="cover" onLoad={() => {}} />
        </View>
        <View pointerEvents="none" style={[styles.frame, frame]} />
      </View>
      <AppText color="onDark" center style={[styles.edge, styles.words, { paddingTop: top + space.xl }]}>
        {titleOf(crop)}：拖动图片，选择要保留的部分
      </AppText>
      <View style={[styles.edge, styles.foot, { paddingBottom: bottom + space.l }]}>
        <View style={styles.line}>
          <IconButton
            onPicture
            name="minus"
            label="缩小"
            disabled={view.scale <= 1}
            onPress={() => enlarge(1 / STEP)}
          />
          <IconButton
            onPicture
            name="plus"
            label="放大"
            disabled={view.scale >= GREATEST}
            onPress={() => enlarge(STEP)}
          />
        </View>
        <View style={styles.line}>
          <Button label="取消" kind="outline" style={styles.button} onPress={() => answer()} />
          <Button label="确定" style={styles.button} onPress={() => answer(cutOf(photo, frame, view))} />
        </View>
      </View>
    </View>
  );
}

const within = (value: number, room: number) => Math.min(room, Math.max(-room, value));

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: colors.darkroom },
  stage: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
  frame: {
    position: 'absolute',
    borderWidth: 1,
    borderColor: colors.onAccent,
    // What the frame leaves out, seen through a veil.
    boxShadow: [{ offsetX: 0, offsetY: 0, spreadDistance: 2000, color: colors.scrim }],
  },
  // A tall photo passes under what is read and pressed, which lies on the same veil.
  edge: {
    position: 'absolute',
    left: 0,
    right: 0,
    paddingHorizontal: space.l,
    backgroundColor: colors.darkroom,
    boxShadow: [{ inset: true, offsetX: 0, offsetY: 0, spreadDistance: 2000, color: colors.scrim }],
  },
  words: { top: 0, paddingBottom: space.m },
  foot: { bottom: 0, gap: space.l, paddingTop: space.m },
  line: { flexDirection: 'row', justifyContent: 'center', gap: space.m },
  button: { flex: 1 },
});
