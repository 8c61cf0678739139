import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScreenSize } from '../../hooks/useScreenSize';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { AppText } from '../base/AppText';
import { Picture } from '../base/Picture';
import { IconButton } from '../controls/IconButton';
import type { GlyphName } from '../icons/glyphs';
import { colors, space } from '../tokens';
import { Carousel } from './Carousel';

interface Props {
  images: string[];
  /** Beside the way back, which lies on the pictures, too. */
  actions: readonly { icon: GlyphName; label: string }[];
  /** The buttons are white discs in place of dark ones. */
  light?: boolean;
  /** Said in the place of pictures where there are none. Without it, even a single picture or an empty frame has a dot. */
  none?: string;
  /** They show something that is sold. */
  goods?: boolean;
  /** How far the page lies over the foot of the pictures. */
  overlap?: number;
  /** What else lies on the pictures. */
  children?: React.ReactNode;
}

/** An empty frame, since the way back needs a place to lie on. */
const NONE = [''];

/** The head of a page about one thing: its pictures, as wide as the screen, and square on a phone. */
export function PictureGallery({ images, actions, light = false, none, goods, overlap = 0, children }: Props) {
  const { goBack } = useAppNavigation();
  const { width, phoneWidth } = useScreenSize();
  const { top } = useSafeAreaInsets();
  const look = light ? { style: styles.disc } : { onPicture: true };
  return (
    <View>
      {none && images.length === 0 ? (
        <View>
          <Picture goods={goods} style={[styles.none, { width }]} />
          <AppText center style={styles.reason}>
            {none}
          </AppText>
        </View>
      ) : (
        <Carousel width={width} dots={{ shaded: true, always: none === undefined, bottom: overlap + space.m }}>
          {(images.length > 0 ? images : NONE).map((uri, index) => (
            // oxlint-disable-next-line react/no-array-index-key -- the same picture may stand there twice
            <Picture key={index} uri={uri} goods={goods} style={{ width, height: phoneWidth }} />
          ))}
        </Carousel>
      )}
      <View style={[styles.bar, { top: top + space.xs }]}>
        <IconButton name="xfanhui" label="返回" {...look} onPress={goBack} />
        <View style={styles.actions}>
          {actions.map(({ icon, label }) => (
            <IconButton key={label} name={icon} label={label} {...look} />
          ))}
        </View>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  // Nothing to see takes no more than its room.
  none: { height: 220 },
  reason: { position: 'absolute', left: space.l, right: space.l, bottom: space.xl },
  bar: { position: 'absolute', left: space.s, right: space.s, flexDirection: 'row', justifyContent: 'space-between' },
  actions: { flexDirection: 'row', gap: space.s },
  disc: { backgroundColor: colors.card },
});
