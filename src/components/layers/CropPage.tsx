/*
 * Shows a photo behind a fixed frame and reports which part of it the user wants to keep. The
 * screen size and the requested shape give the frame, and the frame and the photo give the size at
 * which the photo is drawn. Dragging, pinching and the zoom buttons all end in `show`, which
 * limits the view before storing it. Confirming answers with the area computed from photo, frame
 * and view, while cancelling or closing answers with nothing.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View, type GestureResponderEvent, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScreenSize } from '../../hooks/useScreenSize';
import { getVisibleArea, type PendingCrop } from '../../platform/media/cropArea';
import { AppText } from '../base/AppText';
import { BaseImage } from '../base/BaseImage';
import { Button } from '../controls/Button';
import { IconButton } from '../controls/IconButton';
import { colors, space } from '../tokens';
import { ModalLayer } from './ModalLayer';
import { measureTouches } from './Zoomable';

/**
 * Relative to the size at which the photo just covers the frame, not to its own pixels. From 1,
 * the seventh press on plus reaches it: 1.25^6 is about 3.81, and the next step is cut to 4.
 */
const MAX_SCALE = 4;
/** Zoom factor of the plus and minus buttons, which are needed for a mouse. */
const ZOOM_STEP = 1.25;
/** Height reserved for the text above the frame, and again for the buttons below it. */
const CONTROLS_HEIGHT = 152;

/**
 * `x` and `y` are the distance of the photo's centre from the centre of the stage, in screen units
 * and unaffected by `scale`, because the transform translates before it scales.
 */
const INITIAL_VIEW = { scale: 1, x: 0, y: 0 };

export const CropPage = (crop: PendingCrop) => (
  <ModalLayer visible kind="cover" label={titleOf(crop)} onClose={() => crop.answer()}>
    <CropEditor {...crop} />
  </ModalLayer>
);

const titleOf = ({ shape }: PendingCrop) => shape.title ?? '裁剪图片';

/** Lets the user move and zoom a photo behind a fixed frame. */
function CropEditor(crop: PendingCrop) {
  const { photo, shape, answer } = crop;
  const { width, height } = useScreenSize();
  const { top, bottom } = useSafeAreaInsets();
  const [view, setView] = useState(INITIAL_VIEW);
  // The touches and the view at the start of the gesture. A ref is enough, since only the next
  // move reads them and nothing is drawn from them.
  const start = useRef({ grip: { fingers: 0, apart: 1, x: 0, y: 0 }, view });

  // The larger inset counts on both sides because the frame is centred. With a height of 800 and
  // insets of 40 and 20, 800 - 2 * (152 + 40) = 416 remains.
  const room = height - 2 * (CONTROLS_HEIGHT + Math.max(top, bottom));
  const fit = Math.min((width - 2 * space.l) / shape.width, room / shape.height);
  const frame = { width: shape.width * fit, height: shape.height * fit };
  // The larger ratio makes the photo cover the frame in both directions. A photo of 4000 x 3000 in
  // a frame of 300 x 300 gets 0.1 and is drawn at 400 x 300.
  const fill = Math.max(frame.width / photo.width, frame.height / photo.height);
  const drawn = { width: photo.width * fill, height: photo.height * fill };

  /** Limits zoom and position, so that the photo always fills the frame. */
  const show = (next: typeof view) => {
    const scale = Math.min(MAX_SCALE, Math.max(1, next.scale));
    // The photo may move by half of what juts out beyond the frame. Drawn at 400 x 300 over 300 x
    // 300, that is 50 sideways and 0 vertically at scale 1, but 250 and 150 at scale 2.
    setView({
      scale,
      x: clampToLimit(next.x, (drawn.width * scale - frame.width) / 2),
      y: clampToLimit(next.y, (drawn.height * scale - frame.height) / 2),
    });
  };
  // The offsets grow with the scale, so that the part in the middle of the frame stays there.
  const zoomBy = (by: number) => show({ scale: view.scale * by, x: view.x * by, y: view.y * by });

  const startGesture = (event: GestureResponderEvent) =>
    void (start.current = { grip: measureTouches(event, width, height), view });
  const move = (event: GestureResponderEvent) => {
    const now = measureTouches(event, width, height);
    const { grip, view: from } = start.current;
    // A finger added or lifted makes the midpoint and the distance jump. The gesture starts anew
    // from the current view, so the photo doesn't jump with them.
    if (now.fingers !== grip.fingers) return startGesture(event);
    // Limited here as well as in `show`, because `growth` must match the scale that is really
    // drawn. From scale 3, doubling the distance gives 4 instead of 6, so the offsets grow by 4/3
    // only.
    const scale = Math.min(MAX_SCALE, Math.max(1, (from.scale * now.apart) / grip.apart));
    // The point between the two fingers stays in place while zooming.
    const growth = scale / from.scale;
    // For example, with `grip.x` 50, `from.x` 10, growth 2 and `now.x` 60, the new `x` is 60 - 40
    // * 2 = -20.
    show({ scale, x: now.x - (grip.x - from.x) * growth, y: now.y - (grip.y - from.y) * growth });
  };

  return (
    <View accessibilityViewIsModal style={styles.page}>
      <View
        style={[styles.stage, { touchAction: 'none' } as ViewStyle]}
        onStartShouldSetResponder={() => true}
        onResponderTerminationRequest={() => false}
        onResponderGrant={startGesture}
        onResponderMove={move}
      >
        <View
          style={[drawn, { transform: [{ translateX: view.x }, { translateY: view.y }, { scale: view.scale }] }]}
          pointerEvents="none"
        >
          <BaseImage uri={photo.uri} fit="cover" onLoad={() => {}} />
        </View>
        <View pointerEvents="none" style={[styles.frame, frame]} />
      </View>
      <AppText color="onDark" center style={[styles.edge, styles.text, { paddingTop: top + space.xl }]}>
        {titleOf(crop)}：拖动图片，选择要保留的部分
      </AppText>
      <View style={[styles.edge, styles.foot, { paddingBottom: bottom + space.l }]}>
        <View style={styles.line}>
          <IconButton
            onPicture
            name="minus"
            label="缩小"
            disabled={view.scale <= 1}
            onPress={() => zoomBy(1 / ZOOM_STEP)}
          />
          <IconButton
            onPicture
            name="plus"
            label="放大"
            disabled={view.scale >= MAX_SCALE}
            onPress={() => zoomBy(ZOOM_STEP)}
          />
        </View>
        <View style={styles.line}>
          <Button label="取消" kind="outline" style={styles.button} onPress={() => answer()} />
          <Button label="确定" style={styles.button} onPress={() => answer(getVisibleArea(photo, frame, view))} />
        </View>
      </View>
    </View>
  );
}

const clampToLimit = (value: number, room: number) => Math.min(room, Math.max(-room, value));

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: colors.darkroom },
  stage: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
  frame: {
    position: 'absolute',
    borderWidth: 1,
    borderColor: colors.onAccent,
    // A huge shadow dims everything outside the frame.
    boxShadow: [{ offsetX: 0, offsetY: 0, spreadDistance: 2000, color: colors.scrim }],
  },
  // Hides a tall photo behind the text and the buttons. The inner shadow gives this area the same colour as the dimmed
  // page.
  edge: {
    position: 'absolute',
    left: 0,
    right: 0,
    paddingHorizontal: space.l,
    backgroundColor: colors.darkroom,
    boxShadow: [{ inset: true, offsetX: 0, offsetY: 0, spreadDistance: 2000, color: colors.scrim }],
  },
  text: { top: 0, paddingBottom: space.m },
  foot: { bottom: 0, gap: space.l, paddingTop: space.m },
  line: { flexDirection: 'row', justifyContent: 'center', gap: space.m },
  button: { flex: 1 },
});
