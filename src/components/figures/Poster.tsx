import { createContext, use, useEffect, useImperativeHandle, useRef, useState, type Ref } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { Picture } from '../base/Picture';
import { colors } from '../tokens';

/** What a poster still waits for. */
const Pictures = createContext(new Set<Promise<void>>());

export interface PosterHandle {
  /** The panel itself, once every picture on it is there or will never come. */
  whole: () => Promise<View | null>;
}

interface Props extends ViewProps {
  ref: Ref<PosterHandle>;
  width: number;
}

/**
 * A panel that is laid out but never seen: what it shows goes into the album as one picture (`savePoster`). It stands
 * before its `Screen`, which covers it: outside the window, neither phones nor browsers would draw all of it.
 */
export function Poster({ ref, width, style, ...props }: Props) {
  const panel = useRef<View>(null);
  const [pictures] = useState(() => new Set<Promise<void>>());
  useImperativeHandle(ref, () => ({
    whole: async () => {
      await Promise.all(pictures);
      return panel.current;
    },
  }));
  return (
    <View aria-hidden pointerEvents="none" style={styles.place}>
      <Pictures value={pictures}>
        {/* Android would leave out a view that only arranges others, and with it what is to be captured. */}
        <View ref={panel} collapsable={false} style={[styles.panel, { width }, style]} {...props} />
      </Pictures>
    </View>
  );
}

interface PictureProps {
  uri: string;
  style: ViewProps['style'];
}

/** A picture on a poster, which is not captured without it. */
export const PosterPicture = (props: PictureProps) => <AwaitedPicture key={props.uri} {...props} />;

function AwaitedPicture({ uri, style }: PictureProps) {
  const pictures = use(Pictures);
  const settle = useRef(() => {});

  useEffect(() => {
    const settled = new Promise<void>((resolve) => {
      settle.current = resolve;
    });
    pictures.add(settled);
    return () => void pictures.delete(settled);
  }, [pictures]);

  return <Picture uri={uri} style={style} onSize={() => settle.current()} onError={() => settle.current()} />;
}

const styles = StyleSheet.create({
  place: { position: 'absolute', top: 0, left: 0 },
  panel: { backgroundColor: colors.card },
});
