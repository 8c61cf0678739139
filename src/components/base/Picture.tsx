import { useEffect, useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { onNetworkReconnect } from '../../platform/device/network';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { colors, pastelColors, typography } from '../tokens';
import { AppText } from './AppText';
import { BaseImage, type BaseImageProps } from './BaseImage';

interface Props extends Partial<Pick<BaseImageProps, 'fit' | 'label' | 'blurred' | 'onError'>> {
  uri?: string | null;
  /** Style of the image, including its size. The size stays the same while the image loads, and if loading fails. */
  style?: StyleProp<ViewStyle>;
  /** Icon shown until the image has loaded. Set to null if something else is drawn in its place. */
  placeholder?: IconName | null;
  /** Whether the image shows a product. Its placeholder is then the product icon. */
  isProduct?: boolean;
  /**
   * Name of the shop that the image stands for. Without an image, the first character of the name is shown on a pastel
   * colour.
   */
  shopName?: string;
  /** Shown instead of the image if it fails to load. */
  fallback?: React.ReactNode;
  /** Called with the original size of the image once it has loaded, so that the parent can adopt its shape. */
  onNaturalSize?: BaseImageProps['onLoad'];
}

/** How long to wait before loading an image again, after its first, second and third failure. */
const RETRY_DELAYS_MS = [4000, 8000, 16_000];

export function Picture({
  uri,
  style,
  fit = 'cover',
  isProduct,
  shopName = '',
  placeholder = isProduct ? 'xchushoujiahuoshangpin' : 'picture',
  label,
  blurred,
  fallback,
  onNaturalSize,
  onError,
}: Props) {
  const [loadedUri, setLoadedUri] = useState<string>();
  const [lastFailure, setLastFailure] = useState<{ uri: string; count: number }>();
  const failure = lastFailure?.uri === uri ? lastFailure : undefined;
  const [attempt, setAttempt] = useState(0);
  useEffect(() => {
    if (!failure) return undefined;
    const loadAgain = () => setAttempt((before) => before + 1);
    const delay = RETRY_DELAYS_MS[failure.count - 1];
    const timer = delay === undefined ? undefined : setTimeout(loadAgain, delay);
    const stopListening = onNetworkReconnect(() => {
      setLastFailure({ ...failure, count: 0 });
      loadAgain();
    });
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, [failure]);
  // Skip brackets and emojis at the beginning of the name.
  const initial = !uri || failure ? /\p{L}/u.exec(shopName)?.[0] : undefined;
  const size = isProduct ? getIconSize(style) : 24;
  return (
    <View style={[styles.place, initial !== undefined && { backgroundColor: getPastelColor(shopName) }, style]}>
      {initial !== undefined ? (
        <AppText
          aria-hidden
          kind="display"
          maxFontSizeMultiplier={1}
          style={getIconSize(style) === 24 && typography.heading}
        >
          {initial}
        </AppText>
      ) : fallback && failure ? (
        fallback
      ) : (
        placeholder &&
        (!uri || loadedUri !== uri) && (
          // Keeps the lines of a large icon as thin as those of a small one.
          <Icon name={placeholder} size={size} color="textFaint" strokeWidth={30 / size} />
        )
      )}
      {uri ? (
        <BaseImage
          key={attempt}
          uri={uri}
          fit={fit}
          label={label}
          blurred={blurred}
          onError={() => {
            // Keep an image that is already visible: only a higher resolution of it has failed to load.
            if (loadedUri !== uri) setLastFailure({ uri, count: (failure?.count ?? 0) + 1 });
            onError?.();
          }}
          onLoad={(size) => {
            setLoadedUri(uri);
            setLastFailure(undefined);
            onNaturalSize?.(size);
          }}
        />
      ) : null}
    </View>
  );
}

const PASTEL_COLORS = Object.values(pastelColors);

const getPastelColor = (name: string) =>
  PASTEL_COLORS[[...name].reduce((sum, initial) => sum + initial.codePointAt(0)!, 0) % PASTEL_COLORS.length];

function getIconSize(style: Props['style']): number {
  const { width } = StyleSheet.flatten(style) ?? {};
  if (typeof width !== 'number') return 32;
  return width < 64 ? 24 : width > 200 ? 64 : 32;
}

const styles = StyleSheet.create({
  place: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden', backgroundColor: colors.sunken },
});
