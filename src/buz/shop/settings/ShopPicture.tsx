import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Picture } from '../../../components/base/Picture';
import { Spinner } from '../../../components/base/Spinner';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';

interface Props {
  uri: string;
  /** Under it: what a press does. */
  caption: string;
  /** In the place of a picture that is still missing. */
  empty?: string;
  round?: boolean;
  working: boolean;
  disabled: boolean;
  onPress: () => void;
}

/** A picture of the shop, as its customers see it. A press brings another one. */
export const ShopPicture = ({ uri, caption, empty, round, working, disabled, onPress }: Props) => {
  // A cover is cut three times as wide as high when it is sent, but older ones are not.
  const [ratio, setRatio] = useState(USUAL);
  return (
    <Touchable
      accessibilityLabel={caption}
      aria-busy={working}
      disabled={disabled}
      pressEffect="shrink"
      style={styles.control}
      onPress={onPress}
    >
      <View style={round ? styles.round : [styles.wide, { aspectRatio: ratio }]}>
        {uri || !empty ? (
          <Picture
            uri={uri}
            placeholder="xdianpu"
            style={StyleSheet.absoluteFill}
            onNaturalSize={({ width, height }) => setRatio(Math.min(WIDEST, Math.max(USUAL, width / height)))}
          />
        ) : (
          <View style={[styles.cover, styles.empty]}>
            <Icon name="pictureAdd" size={26} color="textSoft" strokeWidth={1.5} />
            <AppText kind="small" color="textSoft">
              {empty}
            </AppText>
          </View>
        )}
        {working && (
          <View style={[styles.cover, styles.shade]}>
            <Spinner color="onAccent" />
            <AppText kind="caption" color="onAccent">
              上传中
            </AppText>
          </View>
        )}
      </View>
      <AppText kind="small" strong color={disabled ? 'textFaint' : 'accentText'}>
        {caption}
      </AppText>
    </Touchable>
  );
};

/** Width by height */
const USUAL = 16 / 9;
const WIDEST = 3;

const styles = StyleSheet.create({
  control: { alignItems: 'center', gap: space.s },
  round: { width: 88, height: 88, overflow: 'hidden', borderRadius: radius.full },
  wide: { width: '100%', overflow: 'hidden', borderRadius: radius.m },
  cover: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', gap: space.xs },
  empty: { backgroundColor: colors.background },
  shade: { backgroundColor: colors.imageLoadingOverlay },
});
