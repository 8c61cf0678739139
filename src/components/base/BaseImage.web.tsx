import { useState } from 'react';

import type { BaseImageProps } from './BaseImage';

/** Uses the browser's lazy loading: an image further down the page loads when the user scrolls near it. */
export function BaseImage({ uri, fit, label = '', blurred, onLoad, onError }: BaseImageProps) {
  const [loadedUri, setLoadedUri] = useState<string>();
  return (
    <img
      key={uri}
      // An image that the browser has kept appears at once, without fading in.
      ref={(image) => {
        if (!image?.complete || image.naturalWidth === 0) return;
        image.style.transition = 'none';
        setLoadedUri(uri);
      }}
      src={uri}
      alt={label}
      loading="lazy"
      decoding="async"
      draggable={false}
      onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) => {
        setLoadedUri(uri);
        onLoad({ width, height });
      }}
      onError={onError}
      style={{ ...fillStyle, objectFit: fit, opacity: loadedUri === uri ? 1 : 0, ...(blurred && blurStyle) }}
    />
  );
}

/**
 * Blurs a small copy of the image and enlarges it, since browsers are slow at blurring a full-screen image. The copy is
 * a little larger than its area, because its blurred edges are transparent.
 */
const blurStyle = {
  inset: '45%',
  width: '10%',
  height: '10%',
  filter: 'blur(2px)',
  transform: 'scale(12)',
  willChange: 'transform',
} as const;
const fillStyle = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  transition: 'opacity 160ms',
} as const;
