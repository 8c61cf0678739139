/*
 * Draws a pressable image of a shop with its caption beneath. The image area holds either the
 * picture or, when there is no address for one, a panel with an icon and a text; while an upload
 * runs, a shade with a spinner lies on top of both. The only state is the frame's width-to-height
 * ratio, which starts at 16:9 and follows the picture's natural size within limits. Choosing and
 * uploading are left to the caller, who is told of a press through `onPress`.
 */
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
  /** The text below the image, such as "更换头像" (change the avatar). */
  caption: string;
  /**
   * Takes effect only while `uri` is empty. If both are missing, `Picture` is still rendered, with
   * its placeholder.
   */
  emptyText?: string;
  /**
   * The round frame has a fixed size of 88 by 88, so the measured ratio doesn't affect it.
   */
  isRound?: boolean;
  /**
   * Doesn't set `disabled`, so a caller that wants presses blocked during an upload has to pass
   * both.
   */
  isUploading: boolean;
  disabled: boolean;
  onPress: () => void;
}

/** An image of the shop. Pressing it lets the user choose another one. */
export const ShopPictureField = ({ uri, caption, emptyText, isRound, isUploading, disabled, onPress }: Props) => {
  // New covers are cropped to 3:1, but older ones have other proportions.
  const [ratio, setRatio] = useState(DEFAULT_RATIO);
  return (
    <Touchable
      accessibilityLabel={caption}
      aria-busy={isUploading}
      disabled={disabled}
      pressEffect="shrink"
      style={styles.control}
      onPress={onPress}
    >
      <View style={isRound ? styles.round : [styles.wide, { aspectRatio: ratio }]}>
        {uri || !emptyText ? (
          <Picture
            uri={uri}
            placeholder="xdianpu"
            style={StyleSheet.absoluteFill}
            onNaturalSize={({ width, height }) =>
              setRatio(Math.min(MAX_RATIO, Math.max(DEFAULT_RATIO, width / height)))
            }
          />
        ) : (
          <View style={[styles.cover, styles.empty]}>
            <Icon name="pictureAdd" size={26} color="textSoft" strokeWidth={1.5} />
            <AppText kind="small" color="textSoft">
              {emptyText}
            </AppText>
          </View>
        )}
        {isUploading && (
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

/** Width divided by height. */
const DEFAULT_RATIO = 16 / 9;
/**
 * Upper limit of the frame: a 1200×300 picture (4) is held at 3, a square one (1) is raised to
 * 16/9, and a 1000×400 one keeps its 2.5.
 */
const MAX_RATIO = 3;

const styles = StyleSheet.create({
  control: { alignItems: 'center', gap: space.s },
  round: { width: 88, height: 88, overflow: 'hidden', borderRadius: radius.full },
  wide: { width: '100%', overflow: 'hidden', borderRadius: radius.m },
  cover: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', gap: space.xs },
  empty: { backgroundColor: colors.background },
  shade: { backgroundColor: colors.imageLoadingOverlay },
});
