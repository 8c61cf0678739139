import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Tag } from '../../components/controls/Badge';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { colors, FILL_ROW, radius, space, TEXT_BESIDE_IMAGE } from '../../components/tokens';

/** A short detail, such as the number of likes. If the value is empty, nothing is shown. */
export interface ItemDetail {
  icon?: IconName;
  value: unknown;
}

interface Props {
  name: string;
  image: string;
  /** Adds a play icon to the image. */
  isVideo?: boolean;
  tag?: string;
  price?: React.ReactNode;
  /** The author, the shop, or the number of sales. */
  subtitle: string;
  details: ItemDetail[];
  /** Set this only if the item has a page to open. */
  onPress?: () => void;
  onRemove: () => void;
}

export const getVideoCardDetails = (video: {
  likes?: unknown;
  comments?: unknown;
  duration?: unknown;
}): ItemDetail[] => [
  { icon: 'xdianzan_huaban', value: video.likes },
  { icon: 'xxiaoxi-zhihui', value: video.comments },
  { icon: 'xliulanjilu', value: video.duration },
];

/** Shows a favorite or a viewed item, with a button to remove it. */
export function ItemCard({ name, image, isVideo, tag, price, subtitle, details, onPress, onRemove }: Props) {
  const known = details
    .map((detail) => ({ ...detail, value: readText(detail.value) }))
    .filter(({ value }) => value !== '');
  return (
    <View style={styles.card}>
      <Touchable disabled={!onPress} pressEffect="shrink" style={styles.thing} onPress={onPress}>
        <View>
          <Picture uri={image} style={styles.picture} />
          {isVideo && (
            <View style={styles.play}>
              <Icon filled name="play" size={16} color="onAccent" />
            </View>
          )}
        </View>
        <View style={styles.words}>
          <View style={styles.head}>
            <AppText kind="title" numberOfLines={2} style={styles.name}>
              {name}
            </AppText>
            {tag !== undefined && tag !== '' && <Tag label={tag} tone="gold" />}
          </View>
          {price}
          <View style={styles.meta}>
            <AppText kind="small" color="textSoft" numberOfLines={1} style={styles.about}>
              {subtitle}
            </AppText>
            <View style={styles.facts}>
              {known.map(({ icon, value }, index) => (
                // oxlint-disable-next-line react/no-array-index-key -- the order of the details never changes
                <View key={index} style={styles.detail}>
                  {icon && <Icon name={icon} size={14} color="textFaint" />}
                  <AppText kind="small" color="textFaint">
                    {value}
                  </AppText>
                </View>
              ))}
            </View>
          </View>
        </View>
      </Touchable>
      <IconButton name="xshanchu" size={18} color="off" label={`删除${name}`} style={styles.bin} onPress={onRemove} />
    </View>
  );
}

const PICTURE = 80;
const PLAY = 32;

const styles = StyleSheet.create({
  card: { minHeight: 104, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.m },
  thing: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m },
  picture: { width: PICTURE, height: PICTURE, borderRadius: radius.m },
  play: {
    position: 'absolute',
    top: (PICTURE - PLAY) / 2,
    left: (PICTURE - PLAY) / 2,
    width: PLAY,
    height: PLAY,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.shadeDeep,
  },
  words: { ...TEXT_BESIDE_IMAGE, gap: space.xs },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s },
  name: { flex: 1 },
  // Details that don't fit next to the text move to a new line.
  meta: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m },
  about: { ...FILL_ROW, flexBasis: 64 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m },
  detail: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  // The button's touch area is larger than its icon. This margin aligns the visible icon with the page.
  bin: { marginRight: -space.m },
});
