/*
 * Draws an image over a place of fixed style, with a glyph in the middle until the image has
 * loaded. Without a `uri` only the glyph is drawn.
 */
import { Image, type ImageContentFit } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View, type ImageStyle, type StyleProp, type ViewStyle } from 'react-native';

import { Icon } from './icons/Icon';
import type { GlyphName } from './icons/glyphs';
import { colors } from './tokens';

interface Props {
  uri?: string | null;
  /** The place that the picture fills; it keeps its size before, while and if never the picture comes. */
  style?: StyleProp<ViewStyle>;
  fit?: ImageContentFit;
  /** What stands there until the picture comes. */
  placeholder?: GlyphName;
  label?: string;
}

export function Picture({ uri, style, fit = 'cover', placeholder = 'picture', label }: Props) {
  // Holds the `uri` that loaded last, not a yes or no. When the `uri` goes from a to b, `shown` is
  // still a, so the glyph returns without a reset. After a failed load it stays, as `onLoad` never
  // runs.
  const [shown, setShown] = useState<string>();
  return (
    <View style={[styles.place, style]}>
      {(!uri || shown !== uri) && <Icon name={placeholder} size={24} color="textFaint" strokeWidth={1.25} />}
      {Boolean(uri) && (
        <Image
          source={uri}
          contentFit={fit}
          transition={160}
          recyclingKey={uri}
          accessibilityLabel={label}
          onLoad={() => setShown(uri ?? undefined)}
          style={StyleSheet.absoluteFill as ImageStyle}
        />
      )}
    </View>
  );
}

/**
 * `overflow` clips the image, which fills the place absolutely, to the caller's rounded corners.
 */
const styles = StyleSheet.create({
  place: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden', backgroundColor: colors.sunken },
});
