import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors } from '../tokens';
import { ImageFile, type ImageFileProps } from './ImageFile';

interface Props extends Partial<Pick<ImageFileProps, 'fit' | 'label' | 'blurred' | 'onError'>> {
  uri?: string | null;
  /** The place that the picture fills; it keeps its size before, while and if never the picture comes. */
  style?: StyleProp<ViewStyle>;
  /** What stands there until the picture comes; null where another sign stands over it. */
  placeholder?: GlyphName | null;
  /** Tells the picture's own size, for a place that follows it. */
  onSize?: ImageFileProps['onLoad'];
}

export function Picture({
  uri,
  style,
  fit = 'cover',
  placeholder = 'picture',
  label,
  blurred,
  onSize,
  onError,
}: Props) {
  const [shown, setShown] = useState<string>();
  return (
    <View style={[styles.place, style]}>
      {placeholder && (!uri || shown !== uri) && (
        <Icon name={placeholder} size={24} color="textFaint" strokeWidth={1.25} />
      )}
      {uri ? (
        <ImageFile
          uri={uri}
          fit={fit}
          label={label}
          blurred={blurred}
          onError={onError}
          onLoad={(size) => {
            setShown(uri);
            onSize?.(size);
          }}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden', backgroundColor: colors.sunken },
});
