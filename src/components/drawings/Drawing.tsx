import { useEffect, useState } from 'react';
import { View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { Appear } from '../base/Appear';
import { space } from '../tokens';
import type { Scene } from './Scene';
import type { SceneName } from './scenes';

interface Props {
  scene: SceneName;
  /** 264 for a whole page, 200 for a part of one, but never wider than the page; the height follows. */
  width?: number;
}

let loaded: typeof Scene | undefined;

/** A small scene with the lantern. It keeps its room while the drawings are loaded: no first picture waits for them. */
export function Drawing({ scene, width: wanted = 264 }: Props) {
  const width = Math.min(wanted, useScreenSize().width - 2 * space.l);
  const [Loaded, setLoaded] = useState(() => loaded);

  useEffect(() => {
    if (Loaded) return;
    let shown = true;
    import('./Scene').then(
      (module) => {
        loaded = module.Scene;
        if (shown) setLoaded(() => module.Scene);
      },
      // Without it the words under the drawing still say everything.
      () => {},
    );
    return () => {
      shown = false;
    };
  }, [Loaded]);

  const size = { width, height: Math.round((width * 176) / 240) };
  return (
    <View aria-hidden style={size}>
      {Loaded && (
        <Appear>
          <Loaded name={scene} {...size} />
        </Appear>
      )}
    </View>
  );
}
