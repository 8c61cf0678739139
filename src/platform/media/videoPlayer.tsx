import { useEventListener, useReleasingSharedObject } from 'expo';
import { Image } from 'expo-image';
import { createVideoPlayer, VideoView, type VideoPlayer as Player } from 'expo-video';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, Platform, StyleSheet, type ImageStyle, type StyleProp, type ViewStyle } from 'react-native';

import { upgradeToHttps } from '../storage/upgradeToHttps';
import { prepareForFullScreenVideo } from './fullScreen';
import { keepVideoPlaying } from './keepVideoPlaying';

export interface VideoPlayerProps {
  /** A web URL or a local file. */
  address: string;
  /** The image that covers the video until its first frame is visible. */
  cover?: string;
  /** Fades the video in within 200 ms after its first frame has loaded. Until then, the user sees what is behind it. */
  fadesIn?: boolean;
  /** Starts or pauses the video. With `controls`, the user can change this themselves. */
  playing: boolean;
  muted?: boolean;
  loop?: boolean;
  /** Start position in seconds. */
  startAt?: number;
  /** Shows the native controls: play, position and full screen. */
  controls?: boolean;
  fit?: 'contain' | 'cover';
  /** Called with the size of the video before its first frame is visible. */
  onSize?: (size: { width: number; height: number }) => void;
  style?: StyleProp<ViewStyle>;
  /**
   * Called if a browser refuses to play sound because the user hasn't tapped the page yet. The video stays paused until
   * `playing` or `muted` changes.
   */
  onAutoplayBlocked?: () => void;
  /**
   * Called if a phone pauses the video while the app is visible, for example because of a call or unplugged earphones.
   * The video doesn't continue by itself.
   */
  onInterrupted?: () => void;
  onError?: () => void;
  /** Called about twice a second, with position and duration in seconds. */
  onProgress?: (position: number, duration: number) => void;
}

/**
 * Buffer sizes in seconds. The video starts with a small buffer. After the start, the player needs a larger buffer to
 * continue after a stall, so that the video doesn't stall again at once.
 */
const BUFFER_AT_START = { preferredForwardBufferDuration: 15, minBufferForPlayback: 1 };
const BUFFER_ONCE_STARTED = { ...BUFFER_AT_START, minBufferForPlayback: 2 };

/**
 * Videos aren't cached on iPhones: with caching, the iPhone's player refuses videos that the server doesn't declare as
 * videos.
 */
const CAN_CACHE_VIDEOS = Platform.OS === 'android';

/** Plays a video from the web or from the phone. Pauses while the app is in the background. */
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
  onInterrupted,
  onError,
  onProgress,
}: VideoPlayerProps) {
  const [shownAddress, setShownAddress] = useState<string>();
  const [opacity] = useState(() => new Animated.Value(fadesIn ? 0 : 1));
  // Don't use `useVideoPlayer`: for a new address, it would keep the old player and start at 0 instead of at `startAt`.
  const player = useReleasingSharedObject(() => {
    const created = createVideoPlayer({
      uri: upgradeToHttps(address),
      useCaching: CAN_CACHE_VIDEOS && address.startsWith('http'),
    });
    setProperties(created, { currentTime: startAt, timeUpdateEventInterval: 0.5, bufferOptions: BUFFER_AT_START });
    return created;
  }, [address]);
  useEffect(() => setProperties(player, { muted, loop }), [player, muted, loop]);
  const notifyInterrupted = useEffectEvent(() => onInterrupted?.());
  const endFullScreen = useRef<() => void>(undefined);
  const leaveFullScreen = () => {
    endFullScreen.current?.();
    endFullScreen.current = undefined;
  };
  useEffect(() => {
    if (playing)
      return keepVideoPlaying(
        player,
        () => notifyInterrupted(),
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
        onFullscreenEnter={() => void (endFullScreen.current ??= prepareForFullScreenVideo())}
        onFullscreenExit={leaveFullScreen}
        onFirstFrameRender={() => {
          setShownAddress(address);
          Animated.timing(opacity, { toValue: 1, duration: 200, useNativeDriver: true }).start();
          setProperties(player, { bufferOptions: BUFFER_ONCE_STARTED });
        }}
      />
      {cover && shownAddress !== address && (
        <Image
          source={upgradeToHttps(cover)}
          contentFit="cover"
          pointerEvents="none"
          style={StyleSheet.absoluteFill as ImageStyle}
        />
      )}
    </Animated.View>
  );
}

const setProperties = (player: Player, properties: Partial<Player>) => void Object.assign(player, properties);
