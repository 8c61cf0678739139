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

/** Larger, since its edges would fade. */
const soft = { filter: 'blur(24px)', transform: 'scale(1.15)' } as const;
const whole = { position: 'absolute', inset: 0, width: '100%', height: '100%', transition: 'opacity 160ms' } as const;
