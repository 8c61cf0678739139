import { useEventListener, useReleasingSharedObject } from 'expo';
import { Image } from 'expo-image';
import { createVideoPlayer, VideoView, type VideoPlayer as Player } from 'expo-video';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, Platform, StyleSheet, type ImageStyle, type StyleProp, type ViewStyle } from 'react-native';

import { loadable } from '../storage/loadable';
import { beginFullScreen } from './fullScreen';
import { keepPlaying } from './keepPlaying';

export interface VideoPlayerProps {
  /** On the web or on the phone. */
  address: string;
  /** The picture that lies over the video until its first frame is there. */
  cover?: string;
  /** In 200 ms, from its first frame on; until then people see what lies behind it. */
  fadesIn?: boolean;
  /** Starts and pauses it; with `controls` people go on from there by themselves. */
  playing: boolean;
  muted?: boolean;
  loop?: boolean;
  /** Seconds into the video, for its first start. */
  startAt?: number;
  /** The player's own: play, position, full screen. */
  controls?: boolean;
  fit?: 'contain' | 'cover';
  /** The film's own, before its first frame is shown. */
  onSize?: (size: { width: number; height: number }) => void;
  style?: StyleProp<ViewStyle>;
  /** A browser plays no sound before the first tap or click on the page: the video stands still until it is started anew. */
  onRefused?: () => void;
  /** A phone has stopped it by itself, and it doesn't go on: somebody calls, or earphones were pulled out. */
  onStopped?: () => void;
  onError?: () => void;
  /** Both in seconds, about twice in each. */
  onProgress?: (position: number, duration: number) => void;
}

/** In seconds. A short start, then more in hand, so that a stall doesn't follow the next. */
const BUFFER_AT_START = { preferredForwardBufferDuration: 15, minBufferForPlayback: 1 };
const BUFFER_ONCE_STARTED = { ...BUFFER_AT_START, minBufferForPlayback: 2 };

/** An iPhone's player keeps no film that the platform doesn't call one, and then doesn't play it either. */
const KEEPS_FILMS = Platform.OS === 'android';

/** Stands still while the app is in the background, and frees what it holds when it is no longer drawn. */
export function VideoPlayer({
  address,
  cover,
  fadesIn = false,
  playing,
  muted = false,
  loop = false,
  startAt = 0,
  controls = false,
  fit = 'contain',
  onSize,
  style,
  onStopped,
  onError,
  onProgress,
}: VideoPlayerProps) {
  const [shown, setShown] = useState<string>();
  const [opacity] = useState(() => new Animated.Value(fadesIn ? 0 : 1));
  // `useVideoPlayer` would keep its player for another address, and begin that at 0.
  const player = useReleasingSharedObject(() => {
    const created = createVideoPlayer({
      uri: loadable(address),
      useCaching: KEEPS_FILMS && address.startsWith('http'),
    });
    set(created, { currentTime: startAt, timeUpdateEventInterval: 0.5, bufferOptions: BUFFER_AT_START });
    return created;
  }, [address]);
  useEffect(() => set(player, { muted, loop }), [player, muted, loop]);
  const stopped = useEffectEvent(() => onStopped?.());
  const endFullScreen = useRef<() => void>(undefined);
  const leaveFullScreen = () => {
    endFullScreen.current?.();
    endFullScreen.current = undefined;
  };
  useEffect(() => {
    if (playing)
      return keepPlaying(
        player,
        () => stopped(),
        () => endFullScreen.current !== undefined,
      );
    player.pause();
    return undefined;
  }, [player, playing]);
  useEffect(() => () => endFullScreen.current?.(), []);
  useEventListener(player, 'videoTrackChange', ({ videoTrack }) => videoTrack && onSize?.(videoTrack.size));
  useEventListener(player, 'statusChange', ({ status }) => status === 'error' && onError?.());
  useEventListener(player, 'timeUpdate', ({ currentTime }) => onProgress?.(currentTime, player.duration));

  return (
    <Animated.View style={[style, { opacity }]}>
      <VideoView
        player={player}
        nativeControls={controls}
        contentFit={fit}
        surfaceType="textureView"
        style={StyleSheet.absoluteFill}
        onFullscreenEnter={() => void (endFullScreen.current ??= beginFullScreen())}
        onFullscreenExit={leaveFullScreen}
        onFirstFrameRender={() => {
          setShown(address);
          Animated.timing(opacity, { toValue: 1, duration: 200, useNativeDriver: true }).start();
          set(player, { bufferOptions: BUFFER_ONCE_STARTED });
        }}
      />
      {cover && shown !== address && (
        <Image
          source={loadable(cover)}
          contentFit="cover"
          pointerEvents="none"
          style={StyleSheet.absoluteFill as ImageStyle}
        />
      )}
    </Animated.View>
  );
}

const set = (player: Player, properties: Partial<Player>) => void Object.assign(player, properties);
