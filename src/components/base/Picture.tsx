import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, lights, typography } from '../tokens';
import { AppText } from './AppText';
import { ImageFile, type ImageFileProps } from './ImageFile';

interface Props extends Partial<Pick<ImageFileProps, 'fit' | 'label' | 'blurred' | 'onError'>> {
  uri?: string | null;
  /** The place that the picture fills; it keeps its size before, while and if never the picture comes. */
  style?: StyleProp<ViewStyle>;
  /** What stands there until the picture comes; null where another sign stands over it. */
  placeholder?: GlyphName | null;
  /** It shows something that is sold, and has the sign of goods in its place. */
  goods?: boolean;
  /** The name of the shop that it stands for. Without a picture its first sign stands there, on the light that it chooses. */
  shop?: string;
  /** Stands there where the picture doesn't come. */
  instead?: React.ReactNode;
  /** Tells the picture's own size, for a place that follows it. */
  onSize?: ImageFileProps['onLoad'];
}

export function Picture({
  uri,
  style,
  fit = 'cover',
  goods,
  shop = '',
  placeholder = goods ? 'xchushoujiahuoshangpin' : 'picture',
  label,
  blurred,
  instead,
  onSize,
  onError,
}: Props) {
  const [shown, setShown] = useState<string>();
  const [missing, setMissing] = useState<string>();
  // Names also begin with brackets and emojis.
  const sign = !uri || missing === uri ? /\p{L}/u.exec(shop)?.[0] : undefined;
  const size = goods ? sizeIn(style) : 24;
  return (
    <View style={[styles.place, sign !== undefined && { backgroundColor: lightOf(shop) }, style]}>
      {sign !== undefined ? (
        <AppText
          aria-hidden
          kind="display"
          maxFontSizeMultiplier={1}
          style={sizeIn(style) === 24 && typography.heading}
        >
          {sign}
        </AppText>
      ) : instead && missing === uri && shown !== uri ? (
        instead
      ) : (
        placeholder &&
        (!uri || shown !== uri) && (
          // As thin in a large picture as in a small one.
          <Icon name={placeholder} size={size} color="textFaint" strokeWidth={30 / size} />
        )
      )}
      {uri ? (
        <ImageFile
          uri={uri}
          fit={fit}
          label={label}
          blurred={blurred}
          onError={() => {
            setMissing(uri);
            onError?.();
          }}
          onLoad={(size) => {
            setShown(uri);
            onSize?.(size);
          }}
        />
      ) : null}
    </View>
  );
}

const LIGHTS = Object.values(lights);

const lightOf = (name: string) =>
  LIGHTS[[...name].reduce((sum, sign) => sum + sign.codePointAt(0)!, 0) % LIGHTS.length];

/** Of the sign that stands in a picture's place. */
function sizeIn(style: Props['style']): number {
  const { width } = StyleSheet.flatten(style) ?? {};
  if (typeof width !== 'number') return 32;
  return width < 64 ? 24 : width > 200 ? 64 : 32;
}

const styles = StyleSheet.create({
  place: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden', backgroundColor: colors.sunken },
});
