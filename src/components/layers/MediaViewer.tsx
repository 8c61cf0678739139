import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { trimmed } from '../../api/core/fields';
import { useAutoplayControl } from '../../hooks/useAutoplayControl';
import { useScreenSize } from '../../hooks/useScreenSize';
import { presentAlert } from '../../platform/alerts/alert';
import { VideoPlayer } from '../../platform/media/videoPlayer';
import { fullResolutionStyle } from '../../platform/view/fullResolutionStyle';
import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { AppText } from '../base/AppText';
import { NumberText } from '../base/NumberText';
import { Picture } from '../base/Picture';
import { Touchable } from '../base/Touchable';
import { IconButton } from '../controls/IconButton';
import { PageDots } from '../figures/PageDots';
import { Pager } from '../figures/Pager';
import { Icon } from '../icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../tokens';
import { ModalLayer } from './ModalLayer';
import { Zoomable } from './Zoomable';

interface MediaItem {
  /**
   * Keeps this item on the screen if other items are added or removed while the viewer is open. If this item is removed
   * itself, the viewer closes.
   */
  id?: string;
  /** Without an address, a placeholder is shown. */
  uri?: string | null;
  /** Caption below an image. For a video, only screen readers read it. */
  label?: string;
  isVideo?: boolean;
  /** Thumbnail of a video, shown until it plays. */
  cover?: string;
}

interface Props {
  visible: boolean;
  onClose: () => void;
  media: MediaItem[];
  initialIndex?: number;
  title?: string;
  /**
   * Where a tap must not close the viewer: on the image, or anywhere. Set it for images that users touch while they look
   * at them, such as documents.
   */
  staysOnTap?: 'onPicture' | 'anywhere';
  /** Shows the next item after this time. */
  autoAdvanceMs?: number;
  /** Shown in an alert if a video can't be played. */
  unplayableMessage?: string;
}

/**
 * Shows images and videos in full screen, one at a time. The cross closes the viewer; so does tapping an image, or
 * dragging it up or down.
 */
export const MediaViewer = ({ visible, onClose, ...props }: Props) => (
  <ModalLayer visible={visible} kind="cover" label={props.title ?? '图片'} onClose={onClose}>
    <Viewer onClose={onClose} {...props} />
  </ModalLayer>
);

/** Dragging an image further than this closes the viewer. */
const MIN_CLOSING_PULL = 100;
/** More dots wouldn't fit side by side. */
const MAX_DOTS = 12;

function Viewer({
  onClose,
  media,
  initialIndex = 0,
  title,
  staysOnTap,
  autoAdvanceMs,
  unplayableMessage,
}: Omit<Props, 'visible'>) {
  const { top, bottom } = useSafeAreaInsets();
  const [{ width, height }, setSize] = useState<Size>(useScreenSize());
  const [shown, setShown] = useState(() => ({ page: initialIndex, id: media[initialIndex]?.id }));
  const place = shown.id === undefined ? -1 : media.findIndex(({ id }) => id === shown.id);
  const page = Math.max(0, Math.min(place < 0 ? shown.page : place, media.length - 1));
  const setPage = (next: number) => setShown({ page: next, id: media[next]?.id });
  const [zoomed, setZoomed] = useState(false);
  /** The last image that was zoomed. It stays in high resolution: loading it again with each zoom would flicker. */
  const [enlargedKey, setEnlargedKey] = useState<string>();
  const [pulled] = useState(() => new Animated.Value(0));
  const count = media.length;
  const isRemoved = count === 0 || (shown.id !== undefined && place < 0);
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (isRemoved) close();
  }, [isRemoved]);
  /** The same image may occur twice, so its address can't be the key. */
  const keyOf = (index: number) => media[index]?.id ?? String(index);

  const zoom = (isLarger: boolean) => {
    setZoomed(isLarger);
    if (isLarger) setEnlargedKey(keyOf(page));
  };

  const { isMoving, isPaused, toggle } = useAutoplayControl();
  const turnTo = useEffectEvent(setPage);
  const advances = autoAdvanceMs !== undefined && count > 1;
  useEffect(() => {
    if (!advances || !isMoving || zoomed) return undefined;
    const timer = setTimeout(() => turnTo((page + 1) % count), autoAdvanceMs);
    return () => clearTimeout(timer);
  }, [advances, autoAdvanceMs, count, isMoving, page, zoomed]);

  const pull = (distance: number, isReleased: boolean) => {
    if (!isReleased) return pulled.setValue(distance);
    if (Math.abs(distance) > MIN_CLOSING_PULL) return onClose();
    Animated.spring(pulled, { toValue: 0, bounciness: 0, useNativeDriver: hasNativeDriver }).start();
  };
  /** Original sizes of the images that have loaded. */
  const sizes = useRef<Record<string, Size>>({});
  const tap = ({ x, y }: { x: number; y: number }) => {
    const size = sizes.current[keyOf(page)];
    const drawn = size ? fitInside(size, width, height) : fitInside(PLACEHOLDER_SIZE, width - 2 * space.l, height);
    const isBeside = !zoomed && (Math.abs(x) > drawn.width / 2 || Math.abs(y) > drawn.height / 2);
    if (!staysOnTap || (staysOnTap === 'onPicture' && isBeside)) onClose();
  };
  const counted = count > 1 && (
    <NumberText color="onDark" accessibilityLabel={`第 ${page + 1} 张，共 ${count} 张`}>
      {page + 1} / {count}
    </NumberText>
  );

  // Don't show another item while the viewer fades out.
  if (isRemoved) return null;
  return (
    <View accessibilityViewIsModal style={styles.container}>
      <Animated.View
        style={[
          StyleSheet.absoluteFill,
          styles.background,
          { opacity: pulled.interpolate({ inputRange: [-400, 0, 400], outputRange: [0.2, 1, 0.2] }) },
        ]}
      />
      {/* These buttons come first, because browsers give the focus to the first control. */}
      <View style={[styles.header, { top: top + space.s }]}>
        <IconButton name="xguanbi" color="onAccent" label="关闭" style={styles.button} onPress={onClose} />
        {title ? (
          <AppText kind="title" color="onDark" center numberOfLines={1} accessibilityRole="header" style={styles.title}>
            {title}
          </AppText>
        ) : (
          counted
        )}
        <View style={styles.corner}>{title && counted}</View>
      </View>
      <Animated.View
        style={[styles.pages, { transform: [{ translateY: pulled }] }]}
        onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}
      >
        <Pager width={width} page={page} scrollEnabled={!zoomed} onPageChange={setPage}>
          {media.map((medium, index) => {
            const isNear = Math.abs(index - page) < 2;
            if (medium.isVideo)
              return (
                <View key={keyOf(index)} style={{ width, height }}>
                  {isNear && (
                    <VideoPage
                      {...medium}
                      unplayableMessage={unplayableMessage}
                      startsPlaying={index === initialIndex}
                      isCurrent={index === page}
                    />
                  )}
                </View>
              );
            return (
              <Zoomable key={keyOf(index)} width={width} height={height} onZoom={zoom} onTap={tap} onPull={pull}>
                {isNear && (
                  <ImagePage
                    {...medium}
                    enlarged={enlargedKey === keyOf(index)}
                    onSize={(size) => void (sizes.current[keyOf(index)] = size)}
                  />
                )}
              </Zoomable>
            );
          })}
        </Pager>
      </Animated.View>
      {count > 1 && count <= MAX_DOTS && (
        <View style={[styles.dots, { bottom: bottom + space.l }]}>
          <PageDots onPicture count={count} page={page} />
        </View>
      )}
      {advances && (
        <IconButton
          filled
          name={isPaused ? 'play' : 'xzanting'}
          size={18}
          color="onAccent"
          label={isPaused ? '自动播放' : '停止自动播放'}
          style={[styles.button, styles.advance, { bottom: bottom + space.s }]}
          onPress={toggle}
        />
      )}
    </View>
  );
}

interface VideoPageProps extends MediaItem, Pick<Props, 'unplayableMessage'> {
  startsPlaying: boolean;
  isCurrent: boolean;
}

/**
 * One video in the viewer. If the viewer was opened with this video, it plays at once. Otherwise, the user must start
 * it. The video pauses while another page is shown.
 */
function VideoPage({
  uri,
  label,
  cover,
  startsPlaying,
  isCurrent,
  unplayableMessage = '无法播放该视频',
}: VideoPageProps) {
  const [started, setStarted] = useState(startsPlaying);
  const [failed, setFailed] = useState(false);
  const address = trimmed(uri);
  if (!address || failed) return <MediaPlaceholder words={failed ? '无法播放' : undefined} />;
  return (
    <>
      <VideoPlayer
        address={address}
        cover={cover}
        playing={started && isCurrent}
        controls={started}
        style={styles.video}
        onError={() => {
          setFailed(true);
          if (isCurrent) presentAlert('播放失败', unplayableMessage);
        }}
      />
      {!started && (
        <Touchable accessibilityLabel={`播放${label ?? '视频'}`} style={styles.start} onPress={() => setStarted(true)}>
          <View style={styles.play}>
            <Icon filled name="play" size={28} color="onAccent" />
          </View>
        </Touchable>
      )}
    </>
  );
}

const MediaPlaceholder = ({ words = 'Lumora', label }: { words?: string; label?: string }) => (
  <View style={styles.whole}>
    <View style={styles.missing}>
      <AppText kind="display" style={styles.watermark}>
        {words}
      </AppText>
      {label && (
        <AppText color="onDark" center>
          {label}
        </AppText>
      )}
    </View>
  </View>
);

interface Size {
  width: number;
  height: number;
}

/** Aspect ratio of the placeholder for a missing image. */
const PLACEHOLDER_SIZE: Size = { width: 4, height: 3 };

function fitInside(size: Size, width: number, height: number): Size {
  const scale = Math.min(width / size.width, height / size.height);
  return { width: size.width * scale, height: size.height * scale };
}

interface PictureProps extends MediaItem {
  enlarged: boolean;
  onSize: (size: Size) => void;
}

function ImagePage({ uri, label, enlarged, onSize }: PictureProps) {
  const [failed, setFailed] = useState(false);
  const [longImageUri, setLongImageUri] = useState<MediaItem['uri']>();
  if (!trimmed(uri) || failed) return <MediaPlaceholder words={failed ? '加载失败' : undefined} label={label} />;
  return (
    <View style={styles.whole}>
      <Picture
        uri={uri}
        fit="contain"
        label={label}
        style={[styles.picture, enlarged && longImageUri === uri ? fullResolutionStyle : StyleSheet.absoluteFill]}
        onNaturalSize={(size) => {
          if (size.height > LONG_IMAGE_RATIO * size.width) setLongImageUri(uri);
          onSize(size);
        }}
        // If the high resolution fails to load, keep the image that is already visible: the phone may not have enough
        // memory for more.
        onError={() => setFailed(longImageUri !== uri)}
      />
      {label && (
        <AppText color="onDark" center style={styles.label}>
          {label}
        </AppText>
      )}
    </View>
  );
}

/**
 * Only images that are more than 4 times as high as wide are drawn in high resolution. Wider images could need more
 * than 100 MB, and Android would close the app.
 */
const LONG_IMAGE_RATIO = 4;

const styles = StyleSheet.create({
  container: { flex: 1 },
  background: { backgroundColor: colors.darkroom },
  pages: { flex: 1 },
  header: {
    position: 'absolute',
    zIndex: 1,
    left: space.s,
    right: space.s,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  button: { backgroundColor: colors.onDarkFaint },
  title: { flex: 1 },
  corner: { minWidth: MIN_TOUCH_SIZE, alignItems: 'flex-end' },
  dots: { position: 'absolute', left: 0, right: 0 },
  advance: { position: 'absolute', right: space.s },
  whole: { flex: 1, justifyContent: 'center' },
  picture: { backgroundColor: colors.transparent },
  // Leaves room for the dots below the controls of the video.
  video: { flex: 1, marginTop: 60, marginBottom: 48 },
  start: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
  play: {
    width: 64,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.shadeDeep,
  },
  missing: {
    aspectRatio: PLACEHOLDER_SIZE.width / PLACEHOLDER_SIZE.height,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xl,
    marginHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.text,
  },
  watermark: { color: colors.onDark, opacity: 0.18, transform: [{ rotate: '-18deg' }] },
  label: { position: 'absolute', left: space.l, right: space.l, bottom: 72 },
});
