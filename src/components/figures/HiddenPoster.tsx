import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';

import { MaxFontScaleContext } from '../base/MaxFontScaleContext';
import { colors } from '../tokens';

interface Props extends ViewProps {
  ref: React.Ref<ViewInstance>;
  width: number;
}

/**
 * Renders a poster that the user never sees, so that `savePosterToAlbum` can save it as an image. Place it before the
 * `Screen`, which then covers the poster. Don't move it outside the window instead: phones and browsers don't fully
 * draw a view there.
 *
 * The text of the poster ignores the user's font size.
 */
export const HiddenPoster = ({ ref, width, style, children, ...props }: Props) => (
  <View aria-hidden pointerEvents="none" style={styles.place}>
    {/* Without `collapsable={false}`, Android may remove this view, and there would be nothing to save. */}
    <View ref={ref} collapsable={false} style={[styles.panel, { width }, style]} {...props}>
      <MaxFontScaleContext value={1}>{children}</MaxFontScaleContext>
    </View>
  </View>
);

const styles = StyleSheet.create({
  place: { position: 'absolute', top: 0, left: 0 },
  panel: { backgroundColor: colors.card },
});
