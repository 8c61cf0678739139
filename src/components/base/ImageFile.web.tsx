import { useState } from 'react';

import type { ImageFileProps } from './ImageFile';

/** The browser loads pictures by itself, those out of sight when they come near. */
export function ImageFile({ uri, fit, label = '', blurred, onLoad, onError }: ImageFileProps) {
  const [shown, setShown] = useState<string>();
  return (
    <img
      key={uri}
      src={uri}
      alt={label}
      loading="lazy"
      decoding="async"
      draggable={false}
      onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) => {
        setShown(uri);
        onLoad({ width, height });
      }}
      onError={onError}
      style={{ ...whole, objectFit: fit, opacity: shown === uri ? 1 : 0, ...(blurred && soft) }}
    />
  );
}

/**
 * Drawn small, blurred and then spread: a browser would take long to blur a picture as large as the screen. It reaches
 * beyond its place, since its edges fade.
 */
const soft = {
  inset: '45%',
  width: '10%',
  height: '10%',
  filter: 'blur(2px)',
  transform: 'scale(12)',
  willChange: 'transform',
} as const;
const whole = { position: 'absolute', inset: 0, width: '100%', height: '100%', transition: 'opacity 160ms' } as const;
