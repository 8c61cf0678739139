/*
 * Shows the user's avatar as a button and asks for the source of a new one. A press only opens the
 * action sheet; its two actions call back to the parent, which has to do the rest and report
 * progress through `busy`. The only state held here is whether the sheet is open, so the picture
 * and the approval labels follow the props.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { ActionSheet } from '../../../components/layers/ActionSheet';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { colors, radius, space } from '../../../components/tokens';

interface Props {
  avatar: string;
  /** If there is no avatar image, the first letter of this name is shown. */
  nickname: string;
  /**
   * Adds two labels, one across the lower part of the picture and one below the button. It doesn't
   * lock the button: a further avatar can be chosen meanwhile.
   */
  isInReview: boolean;
  busy: boolean;
  onAlbum: () => void;
  onCamera: () => void;
}

const MESSAGE = '权限说明：您选择的照片将用于设置个人头像，仅在个人资料中展示。\n\n请选择头像来源：';

export function AvatarButton({ avatar, nickname, isInReview, busy, onAlbum, onCamera }: Props) {
  const [choosing, setChoosing] = useState(false);
  // An avatar that doesn't start with 'http' is not shown as an image but supplies the letter
  // itself. So 'A' with nickname 'Li' passes 'A' on, an empty avatar passes 'Li', and with both
  // empty 'U' remains.
  const letter = initialLetter((!avatar.startsWith('http') && avatar) || nickname || 'U');
  return (
    <View style={styles.area}>
      <Touchable
        accessibilityLabel="更换头像"
        aria-busy={busy}
        disabled={busy}
        style={styles.area}
        onPress={() => setChoosing(true)}
      >
        <View>
          <View style={styles.circle}>
            <Avatar size={AVATAR_SIZE} uri={avatar.startsWith('http') ? avatar : undefined} letter={letter} />
            {isInReview && (
              <View style={styles.reviewLabel}>
                <AppText kind="caption" strong color="onAccent">
                  待审核
                </AppText>
              </View>
            )}
          </View>
          <View style={styles.badge}>
            {busy ? (
              <ActivityIndicator size={18} color={colors.onInk} />
            ) : (
              <Icon name="plus" size={20} color="onInk" strokeWidth={2.5} />
            )}
          </View>
        </View>
        <AppText kind="small" color="textSoft">
          点击更换头像
        </AppText>
      </Touchable>
      {isInReview && (
        <AppText kind="small" color="warning">
          头像待审核
        </AppText>
      )}
      <ActionSheet
        visible={choosing}
        title="选择头像"
        message={MESSAGE}
        actions={[
          { label: '拍照', onPress: onCamera },
          { label: '从相册选择', onPress: onAlbum },
        ]}
        onClose={() => setChoosing(false)}
      />
    </View>
  );
}

const AVATAR_SIZE = 112;
/**
 * Shared by the ring around the picture and the one around the badge. The badge's 40 includes its
 * border, which leaves 40 - 2 * 4 = 32 for the icon or spinner.
 */
const BORDER_WIDTH = 4;

const styles = StyleSheet.create({
  area: { alignItems: 'center', gap: space.s },
  circle: { overflow: 'hidden', borderWidth: BORDER_WIDTH, borderColor: colors.card, borderRadius: radius.full },
  reviewLabel: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 32,
    alignItems: 'center',
    paddingTop: space.xs,
    // Keeps the text away from the badge.
    paddingRight: space.m,
    backgroundColor: colors.shadeDeep,
  },
  badge: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: BORDER_WIDTH,
    borderColor: colors.background,
    borderRadius: radius.full,
    backgroundColor: colors.ink,
  },
});
