import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';

import { isInFront, onBackground, onForeground } from '../device/foreground';
import type { VideoPlayerProps } from './videoPlayer';

/** Another address begins anew, with an element of its own. */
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
  onRefused,
  onError,
  onProgress,
}: VideoPlayerProps) {
  const element = useRef<HTMLVideoElement>(null);
  const [isShown, setShown] = useState(false);
  const refused = useEffectEvent(() => onRefused?.());

  useEffect(() => {
    const video = element.current!;
    video.src = address;
    return () => {
      // Otherwise the browser keeps the connection, and after six videos there is none left.
      video.removeAttribute('src');
      video.load();
    };
  }, [address]);

  useEffect(() => {
    const video = element.current!;
    // A video that is given its sound back too early is paused by the browser: it is started anew, or the refusal heard.
    video.muted = muted;
    let goesOn = playing;
    const goOn = () => {
      if (!goesOn || !isInFront()) return;
      video.play().catch((error: Error) => {
        if (error.name === 'NotAllowedError') refused();
      });
    };
    if (playing) goOn();
    else video.pause();
    const subscriptions = [
      onForeground(goOn),
      onBackground(() => {
        goesOn = !video.paused;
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
        // The next video of a feed must not take the line from the one that plays.
        preload={playing ? 'auto' : 'metadata'}
        onLoadedMetadata={({ currentTarget: video }) => {
          if (startAt) video.currentTime = startAt;
          onSize?.({ width: video.videoWidth, height: video.videoHeight });
        }}
        onLoadedData={({ currentTarget: video }) => {
          // What the browser can't decode arrives without a picture.
          if (video.videoWidth === 0) onError?.();
          else setShown(true);
        }}
        onTimeUpdate={({ currentTarget: video }) => onProgress?.(video.currentTime, video.duration)}
        onError={onError}
        style={{ ...whole, objectFit: fit, ...(fadesIn && { opacity: isShown ? 1 : 0, transition: 'opacity 200ms' }) }}
      />
      {cover && !isShown && <img src={cover} alt="" style={{ ...whole, objectFit: 'cover', pointerEvents: 'none' }} />}
    </View>
  );
}

const whole = { position: 'absolute', inset: 0, width: '100%', height: '100%' } as const;
