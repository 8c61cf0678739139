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
  /** The name of the article that it shows. Without a picture its first sign stands there, on the light that it chooses. */
  goods?: string;
  /** Tells the picture's own size, for a place that follows it. */
  onSize?: ImageFileProps['onLoad'];
}

export function Picture({
  uri,
  style,
  fit = 'cover',
  goods = '',
  placeholder = 'picture',
  label,
  blurred,
  onSize,
  onError,
}: Props) {
  const [shown, setShown] = useState<string>();
  const [missing, setMissing] = useState<string>();
  // Names also begin with brackets and emojis.
  const sign = !uri || missing === uri ? /\p{L}/u.exec(goods)?.[0] : undefined;
  return (
    <View style={[styles.place, sign !== undefined && { backgroundColor: lightOf(goods) }, style]}>
      {sign !== undefined ? (
        <AppText aria-hidden kind="display" maxFontSizeMultiplier={1} style={signOf(style)}>
          {sign}
        </AppText>
      ) : (
        placeholder &&
        (!uri || shown !== uri) && <Icon name={placeholder} size={24} color="textFaint" strokeWidth={1.25} />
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

/** As large as its place wants it. */
function signOf(style: Props['style']) {
  const { width } = StyleSheet.flatten(style) ?? {};
  if (typeof width !== 'number') return undefined;
  return width < 64 ? typography.heading : width > 200 && styles.large;
}

const styles = StyleSheet.create({
  large: { fontSize: 96, lineHeight: 128 },
  place: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden', backgroundColor: colors.sunken },
});
