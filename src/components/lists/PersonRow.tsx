import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Button } from '../controls/Button';
import { Icon } from '../icons/Icon';
import { colors, space } from '../tokens';
import { Avatar, initialLetter } from './Avatar';

interface Props {
  name: string;
  /** Behind the name, such as the nickname of someone who has got another name. */
  aside?: string;
  /** A second line under the name. */
  note?: string;
  /** One, unless the second line is there to be read. */
  noteLines?: number;
  picture?: string | null;
  /** Several people under one name. */
  group?: boolean;
  /** The last of its group has no line below. */
  last?: boolean;
  onPress?: () => void;
  /** One of these at the right: what can be done, what has been done, or the way on. */
  action?: { label: string; kind?: 'outline'; busy?: boolean; disabled?: boolean; onPress: () => void };
  done?: string;
  chevron?: boolean;
}

/** One person of a list. */
export function PersonRow({
  name,
  aside,
  note,
  noteLines = 1,
  picture,
  group,
  last,
  onPress,
  action,
  done,
  chevron,
}: Props) {
  const person = (
    <>
      <Avatar
        uri={picture}
        size={AVATAR_SIZE}
        square={group}
        placeholder={group ? 'xtongxunlu' : undefined}
        letter={group ? undefined : initialLetter(name)}
      />
      <View style={styles.words}>
        <View style={styles.name}>
          <AppText kind="lead" numberOfLines={2} style={styles.shrinks}>
            {name}
          </AppText>
          {aside && (
            <AppText kind="small" color="textFaint" numberOfLines={1} style={styles.shrinksFirst}>
              ({aside})
            </AppText>
          )}
        </View>
        {note && (
          <AppText kind="small" color="textSoft" numberOfLines={noteLines}>
            {note}
          </AppText>
        )}
      </View>
      {done && (
        <AppText kind="small" color="textSoft">
          {done}
        </AppText>
      )}
      {chevron && <Icon name="xyoujiantou" size={18} color="textFaint" />}
    </>
  );
  return (
    <View style={styles.row}>
      {onPress ? (
        <Touchable
          accessibilityLabel={[name, note, done].filter(Boolean).join('，')}
          style={styles.person}
          onPress={onPress}
        >
          {person}
        </Touchable>
      ) : (
        <View style={styles.person}>{person}</View>
      )}
      {action && <Button size="small" {...action} />}
      {!last && <View style={styles.line} />}
    </View>
  );
}

const AVATAR_SIZE = 44;

const styles = StyleSheet.create({
  row: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: space.m },
  person: { flex: 1, minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1, paddingVertical: space.s },
  name: { flexDirection: 'row', alignItems: 'baseline', gap: 6 },
  shrinks: { flexShrink: 1 },
  shrinksFirst: { flexShrink: 2 },
  line: {
    position: 'absolute',
    left: AVATAR_SIZE + space.m,
    right: 0,
    bottom: 0,
    height: 1,
    backgroundColor: colors.line,
  },
});
