import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScreenSize } from '../../hooks/useScreenSize';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { AppText } from '../base/AppText';
import { Picture } from '../base/Picture';
import { IconButton } from '../controls/IconButton';
import type { IconName } from '../icons/iconShapes';
import { colors, space } from '../tokens';
import { Carousel } from './Carousel';

interface Props {
  images: string[];
  /** Buttons at the upper right, on top of the images. */
  actions: readonly { icon: IconName; label: string }[];
  hasLightButtons?: boolean;
  /**
   * Shown if there are no images. Without this text, an empty frame is shown instead, and the page dots are always
   * visible.
   */
  emptyText?: string;
  /** Whether the images show a product. Their placeholder is then the product icon. */
  isProduct?: boolean;
  /** Height of the part of the images that the page below covers. */
  overlap?: number;
  /** Other content on top of the images. */
  children?: React.ReactNode;
}

/** One empty frame, as a background for the back button. */
const EMPTY_FRAME = [''];

/** The top of a detail page: images as wide as the screen, with a back button on top of them. */
export function GalleryHeader({
  images,
  actions,
  hasLightButtons = false,
  emptyText,
  isProduct,
  overlap = 0,
  children,
}: Props) {
  const { goBack } = useAppNavigation();
  const { width, phoneWidth } = useScreenSize();
  const { top } = useSafeAreaInsets();
  const buttonLook = hasLightButtons ? { style: styles.disc } : { onPicture: true };
  return (
    <View>
      {emptyText && images.length === 0 ? (
        <View>
          <Picture isProduct={isProduct} style={[styles.none, { width }]} />
          <AppText center style={styles.reason}>
            {emptyText}
          </AppText>
        </View>
      ) : (
        <Carousel
          width={width}
          dots={{ hasDarkBackground: true, alwaysVisible: emptyText === undefined, bottom: overlap + space.m }}
        >
          {(images.length > 0 ? images : EMPTY_FRAME).map((uri, index) => (
            // oxlint-disable-next-line react/no-array-index-key -- the same picture may stand there twice
            <Picture key={index} uri={uri} isProduct={isProduct} style={{ width, height: phoneWidth }} />
          ))}
        </Carousel>
      )}
      <View style={[styles.bar, { top: top + space.xs }]}>
        <IconButton name="xfanhui" label="返回" {...buttonLook} onPress={goBack} />
        <View style={styles.actions}>
          {actions.map(({ icon, label }) => (
            <IconButton key={label} name={icon} label={label} {...buttonLook} />
          ))}
        </View>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  // Without images, the header is lower.
  none: { height: 220 },
  reason: { position: 'absolute', left: space.l, right: space.l, bottom: space.xl },
  bar: { position: 'absolute', left: space.s, right: space.s, flexDirection: 'row', justifyContent: 'space-between' },
  actions: { flexDirection: 'row', gap: space.s },
  disc: { backgroundColor: colors.card },
});
