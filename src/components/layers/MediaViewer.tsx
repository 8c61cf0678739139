import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { trimmed } from '../../api/core/fields';
import { useAutoplayMotion } from '../../hooks/useAutoplayMotion';
import { useScreenSize } from '../../hooks/useScreenSize';
import { presentAlert } from '../../platform/alerts/alert';
import { VideoPlayer } from '../../platform/media/videoPlayer';
import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { sharpPlace } from '../../platform/view/sharpPlace';
import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { Picture } from '../base/Picture';
import { Touchable } from '../base/Touchable';
import { IconButton } from '../controls/IconButton';
import { Dots } from '../figures/Dots';
import { Pager } from '../figures/Pager';
import { Icon } from '../icons/Icon';
import { colors, radius, space, TOUCH_SIZE } from '../tokens';
import { Layer } from './Layer';
import { Zoomable } from './Zoomable';

interface Medium {
  /** Where others may come or go beside it while it is looked at: by this it stays in sight. */
  id?: string;
  /** Without one, its place says what is missing. */
  uri?: string | null;
  /** Under it. */
  label?: string;
  isVideo?: boolean;
  /** What a video shows until it plays. */
  cover?: string;
}

interface Props {
  visible: boolean;
  onClose: () => void;
  media: Medium[];
  /** Where it opens. */
  first?: number;
  title?: string;
  /** Papers are read with a finger on them: a tap closes them only beside the picture, or never. */
  staysOnTap?: 'onPicture' | 'anywhere';
  /** Goes on by itself after this time. */
  advanceMs?: number;
  /** Said of a video that doesn't play. */
  unplayable?: string;
}

/** Pictures and videos on the whole screen, one at a time. The cross closes it; over a picture a tap or a pull, too. */
export const MediaViewer = ({ visible, onClose, ...props }: Props) => (
  <Layer visible={visible} kind="cover" label={props.title ?? '图片'} onClose={onClose}>
    <Viewer onClose={onClose} {...props} />
  </Layer>
);

/** As far as a picture must be pulled for it to go. */
const PULL = 100;
/** More would not fit beside each other. */
const MOST_DOTS = 12;

function Viewer({ onClose, media, first = 0, title, staysOnTap, advanceMs, unplayable }: Omit<Props, 'visible'>) {
  const { top, bottom } = useSafeAreaInsets();
  const [{ width, height }, setSize] = useState<Size>(useScreenSize());
  const [shown, setShown] = useState(() => ({ page: first, id: media[first]?.id }));
  const place = shown.id === undefined ? -1 : media.findIndex(({ id }) => id === shown.id);
  const page = Math.max(0, Math.min(place < 0 ? shown.page : place, media.length - 1));
  const setPage = (next: number) => setShown({ page: next, id: media[next]?.id });
  const [zoomed, setZoomed] = useState(false);
  /** The last one that was. It stays sharp: it would flicker if it loaded anew whenever two fingers make it small. */
  const [enlarged, setEnlarged] = useState<string>();
  const [pulled] = useState(() => new Animated.Value(0));
  const count = media.length;
  /** Two media may be the same. */
  const keyOf = (index: number) => media[index]?.id ?? String(index);

  const zoom = (isLarger: boolean) => {
    setZoomed(isLarger);
    if (isLarger) setEnlarged(keyOf(page));
  };

  const { moves, rests, toggle } = useAutoplayMotion();
  const turnTo = useEffectEvent(setPage);
  const advances = advanceMs !== undefined && count > 1;
  useEffect(() => {
    if (!advances || !moves || zoomed) return undefined;
    const timer = setTimeout(() => turnTo((page + 1) % count), advanceMs);
    return () => clearTimeout(timer);
  }, [advances, advanceMs, count, moves, page, zoomed]);

  const pull = (distance: number, letGo: boolean) => {
    if (!letGo) return pulled.setValue(distance);
    if (Math.abs(distance) > PULL) return onClose();
    Animated.spring(pulled, { toValue: 0, bounciness: 0, useNativeDriver: hasNativeDriver }).start();
  };
  /** Of the pictures that have come, as wide and high as they are. */
  const sizes = useRef<Record<string, Size>>({});
  const tap = ({ x, y }: { x: number; y: number }) => {
    const size = sizes.current[keyOf(page)];
    const drawn = size ? fitted(size, width, height) : fitted(PANEL, width - 2 * space.l, height);
    const isBeside = !zoomed && (Math.abs(x) > drawn.width / 2 || Math.abs(y) > drawn.height / 2);
    if (!staysOnTap || (staysOnTap === 'onPicture' && isBeside)) onClose();
  };
  const counted = count > 1 && (
    <Figure color="onDark" accessibilityLabel={`第 ${page + 1} 张，共 ${count} 张`}>
      {page + 1} / {count}
    </Figure>
  );

  return (
    <View accessibilityViewIsModal style={styles.room}>
      <Animated.View
        style={[
          StyleSheet.absoluteFill,
          styles.ground,
          { opacity: pulled.interpolate({ inputRange: [-400, 0, 400], outputRange: [0.2, 1, 0.2] }) },
        ]}
      />
      {/* First, since a browser gives the first control the focus. */}
      <View style={[styles.head, { top: top + space.s }]}>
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
                    <Film {...medium} unplayable={unplayable} atOnce={index === first} inFront={index === page} />
                  )}
                </View>
              );
            return (
              <Zoomable key={keyOf(index)} width={width} height={height} onZoom={zoom} onTap={tap} onPull={pull}>
                {isNear && (
                  <WholePicture
                    {...medium}
                    enlarged={enlarged === keyOf(index)}
                    onSize={(size) => void (sizes.current[keyOf(index)] = size)}
                  />
                )}
              </Zoomable>
            );
          })}
        </Pager>
      </Animated.View>
      {count > 1 && count <= MOST_DOTS && (
        <View style={[styles.dots, { bottom: bottom + space.l }]}>
          <Dots onPicture count={count} page={page} />
        </View>
      )}
      {advances && (
        <IconButton
          filled
          name={rests ? 'play' : 'xzanting'}
          size={18}
          color="onAccent"
          label={rests ? '自动播放' : '停止自动播放'}
          style={[styles.button, styles.advance, { bottom: bottom + space.s }]}
          onPress={toggle}
        />
      )}
    </View>
  );
}

interface FilmProps extends Medium, Pick<Props, 'unplayable'> {
  atOnce: boolean;
  inFront: boolean;
}

/** Plays when it was opened itself, else once it is started; it stands still while its page is turned away. */
function Film({ uri, label, cover, atOnce, inFront: isScreenVisible, unplayable = '无法播放该视频' }: FilmProps) {
  const [started, setStarted] = useState(atOnce);
  const [failed, setFailed] = useState(false);
  const address = trimmed(uri);
  if (!address || failed) return <Missing words={failed ? '无法播放' : undefined} />;
  return (
    <>
      <VideoPlayer
        address={address}
        cover={cover}
        playing={started && isScreenVisible}
        controls={started}
        style={styles.film}
        onError={() => {
          setFailed(true);
          if (isScreenVisible) presentAlert('播放失败', unplayable);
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

const Missing = ({ words = 'Lumora', label }: { words?: string; label?: string }) => (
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

/** In the place of a picture that is missing. */
const PANEL: Size = { width: 4, height: 3 };

function fitted(size: Size, width: number, height: number): Size {
  const scale = Math.min(width / size.width, height / size.height);
  return { width: size.width * scale, height: size.height * scale };
}

interface PictureProps extends Medium {
  enlarged: boolean;
  onSize: (size: Size) => void;
}

function WholePicture({ uri, label, enlarged, onSize }: PictureProps) {
  const [failed, setFailed] = useState(false);
  const [long, setLong] = useState<Medium['uri']>();
  if (!trimmed(uri) || failed) return <Missing words={failed ? '加载失败' : undefined} label={label} />;
  return (
    <View style={styles.whole}>
      <Picture
        uri={uri}
        fit="contain"
        label={label}
        style={[styles.picture, enlarged && long === uri ? sharpPlace : StyleSheet.absoluteFill]}
        onSize={(size) => {
          if (size.height > LONG * size.width) setLong(uri);
          onSize(size);
        }}
        // Where a phone has no room for more points, what is there already stays.
        onError={() => setFailed(long !== uri)}
      />
      {label && (
        <AppText color="onDark" center style={styles.label}>
          {label}
        </AppText>
      )}
    </View>
  );
}

/** So many times as high as wide. Sharp, a wider one could have more than 100 MB, and Android closes an app that draws it. */
const LONG = 4;

const styles = StyleSheet.create({
  room: { flex: 1 },
  ground: { backgroundColor: colors.darkroom },
  pages: { flex: 1 },
  head: {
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
  corner: { minWidth: TOUCH_SIZE, alignItems: 'flex-end' },
  dots: { position: 'absolute', left: 0, right: 0 },
  advance: { position: 'absolute', right: space.s },
  whole: { flex: 1, justifyContent: 'center' },
  picture: { backgroundColor: colors.transparent },
  // Its controls stand above the dots.
  film: { flex: 1, marginTop: 60, marginBottom: 48 },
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
    aspectRatio: PANEL.width / PANEL.height,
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
