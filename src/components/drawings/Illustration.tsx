import { useEffect, useState } from 'react';
import { View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { FadeIn } from '../base/FadeIn';
import { space } from '../tokens';
import type { IllustrationName } from './illustrations';
import type { IllustrationSvg } from './IllustrationSvg';

interface Props {
  name: IllustrationName;
  /** Use 264 for a whole page and 200 for a part of a page. On a narrow screen, the illustration is smaller. */
  width?: number;
}

let loaded: typeof IllustrationSvg | undefined;

/**
 * Shows an illustration, or an empty area of the same size until the drawings have loaded. They aren't part of the
 * app's first download, so that it starts faster.
 */
export function Illustration({ name, width: requestedWidth = 264 }: Props) {
  const width = Math.min(requestedWidth, useScreenSize().width - 2 * space.l);
  const [Loaded, setLoaded] = useState(() => loaded);

  useEffect(() => {
    if (Loaded) return;
    let isMounted = true;
    import('./IllustrationSvg').then(
      (module) => {
        loaded = module.IllustrationSvg;
        if (isMounted) setLoaded(() => module.IllustrationSvg);
      },
      // Ignore a failed download of the drawings: the text below the illustration is enough.
      () => {},
    );
    return () => {
      isMounted = false;
    };
  }, [Loaded]);

  const size = { width, height: Math.round((width * 176) / 240) };
  return (
    <View aria-hidden style={size}>
      {Loaded && (
        <FadeIn>
          <Loaded name={name} {...size} />
        </FadeIn>
      )}
    </View>
  );
}
