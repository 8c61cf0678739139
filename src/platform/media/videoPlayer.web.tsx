import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';

import { isAppInForeground, onBackground, onForeground } from '../device/foreground';
import type { VideoPlayerProps } from './videoPlayer';

/** The `key` creates a new video element for each address. */
export const VideoPlayer = (props: VideoPlayerProps) => <Video key={props.address} {...props} />;

function Video({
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
  onAutoplayBlocked,
  onError,
  onProgress,
}: VideoPlayerProps) {
  const element = useRef<HTMLVideoElement>(null);
  const [isShown, setShown] = useState(false);
  const notifyBlocked = useEffectEvent(() => onAutoplayBlocked?.());

  useEffect(() => {
    const video = element.current!;
    video.src = address;
    return () => {
      // Close the connection. Otherwise, the browser would keep it, and after six videos, no other video could load.
      video.removeAttribute('src');
      video.load();
    };
  }, [address]);

  useEffect(() => {
    const video = element.current!;
    // Browsers pause a video if its sound is switched on before the user has tapped the page. So start it again below,
    // and report if the browser refuses.
    video.muted = muted;
    let shouldPlay = playing;
    const playIfVisible = () => {
      if (!shouldPlay || !isAppInForeground()) return;
      video.play().catch((error: Error) => {
        if (error.name === 'NotAllowedError') notifyBlocked();
      });
    };
    if (playing) playIfVisible();
    else video.pause();
    const subscriptions = [
      onForeground(playIfVisible),
      onBackground(() => {
        shouldPlay = !video.paused;
        video.pause();
      }),
    ];
    return () => {
      for (const end of subscriptions) end();
    };
  }, [playing, muted]);

  return (
    <View style={style}>
      <video
        ref={element}
        loop={loop}
        controls={controls}
        playsInline
        // Load only the metadata of videos that don't play yet, so that the current one gets the whole bandwidth.
        preload={playing ? 'auto' : 'metadata'}
        onLoadedMetadata={({ currentTarget: video }) => {
          if (startAt) video.currentTime = startAt;
          onSize?.({ width: video.videoWidth, height: video.videoHeight });
        }}
        onLoadedData={({ currentTarget: video }) => {
          // A video in a format that the browser can't decode loads without an image.
          if (video.videoWidth === 0) onError?.();
          else setShown(true);
        }}
        onTimeUpdate={({ currentTarget: video }) => onProgress?.(video.currentTime, video.duration)}
        onError={onError}
        style={{
          ...fillParent,
          objectFit: fit,
          ...(fadesIn && { opacity: isShown ? 1 : 0, transition: 'opacity 200ms' }),
        }}
      />
      {cover && !isShown && (
        <img src={cover} alt="" style={{ ...fillParent, objectFit: 'cover', pointerEvents: 'none' }} />
      )}
    </View>
  );
}

const fillParent = { position: 'absolute', inset: 0, width: '100%', height: '100%' } as const;
