/*
 * Draws a pressable card with a shop's picture, its name and a note. The avatar goes through
 * `shopAvatarUri` first, and its result decides between the picture and an icon. The card keeps no
 * state and leaves it to `onPress` to open the shop.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { shopAvatarUri } from './shopAvatarUri';

interface Props {
  name: string;
  avatar: unknown;
  note: string;
  onPress: () => void;
}

/** Shows the shop that a transaction belongs to. Pressing the card opens the shop. */
export function ShopLinkCard({ name, avatar, note, onPress }: Props) {
  const picture = shopAvatarUri(avatar);
  return (
    <Touchable pressEffect="shrink" onPress={onPress}>
      <Card style={styles.shop}>
        {picture ? (
          <Picture uri={picture} style={styles.picture} />
        ) : (
          <View style={styles.picture}>
            <Icon name="xdianpu" size={24} color="accent" />
          </View>
        )}
        <View style={styles.words}>
          <AppText kind="caption" color="textSoft">
            商家信息
          </AppText>
          <AppText strong numberOfLines={2}>
            {name}
          </AppText>
          <AppText kind="small" color="textSoft">
            {note}
          </AppText>
        </View>
        <Icon name="xyoujiantou" size={18} color="textFaint" />
      </Card>
    </Touchable>
  );
}

/**
 * `picture` styles both the image and the box around the icon, so the words begin at the same
 * place either way.
 */
const styles = StyleSheet.create({
  shop: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  picture: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    backgroundColor: colors.accentSoft,
  },
  words: { flex: 1 },
});
