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

/** Something short about what was kept; nothing is drawn where the value is missing. */
export interface Fact {
  icon?: IconName;
  value: unknown;
}

interface Props {
  name: string;
  image: string;
  /** Its picture is the cover of a film. */
  isFilm?: boolean;
  tag?: string;
  price?: React.ReactNode;
  /** Whose it is, or how much of it is sold. */
  about: string;
  facts: Fact[];
  /** Left out for what has no page of its own. */
  onPress?: () => void;
  onRemove: () => void;
}

/** What people think of a film, and how long it runs. */
export const filmFacts = (film: { likes?: unknown; comments?: unknown; duration?: unknown }): Fact[] => [
  { icon: 'xdianzan_huaban', value: film.likes },
  { icon: 'xxiaoxi-zhihui', value: film.comments },
  { icon: 'xliulanjilu', value: film.duration },
];

/** One thing that was kept, and a bin to drop it. */
export function KeptCard({ name, image, isFilm, tag, price, about, facts, onPress, onRemove }: Props) {
  const known = facts.map((fact) => ({ ...fact, value: readText(fact.value) })).filter(({ value }) => value !== '');
  return (
    <View style={styles.card}>
      <Touchable disabled={!onPress} pressEffect="shrink" style={styles.thing} onPress={onPress}>
        <View>
          <Picture uri={image} style={styles.picture} />
          {isFilm && (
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
              {about}
            </AppText>
            <View style={styles.facts}>
              {known.map(({ icon, value }, index) => (
                // oxlint-disable-next-line react/no-array-index-key -- facts keep their places
                <View key={index} style={styles.fact}>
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
  // What has no room beside the words on the left goes to a line of its own.
  meta: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m },
  about: { ...FILL_ROW, flexBasis: 64 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  // Its drawing ends where the page's margin begins.
  bin: { marginRight: -space.m },
});
