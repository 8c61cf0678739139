import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Button } from '../controls/Button';
import { Icon } from '../icons/Icon';
import { colors, space } from '../tokens';
import { Avatar, initialLetter } from './Avatar';

interface Props {
  name: string;
  /** Shown in brackets after the name, such as the nickname of a friend whom the user has given another name. */
  secondaryName?: string;
  /** Second line, below the name. */
  note?: string;
  /** Maximum number of lines of `note`. Set it if users should read the whole note. */
  noteLines?: number;
  picture?: string | null;
  isGroup?: boolean;
  /** The last row of a list has no line below it. */
  isLast?: boolean;
  onPress?: () => void;
  /** Shown on the right. Set only one of `action`, `statusText` and `chevron`. */
  action?: { label: string; kind?: 'outline'; busy?: boolean; disabled?: boolean; onPress: () => void };
  statusText?: string;
  chevron?: boolean;
}

/** A person or a group in a list, such as the user's friends. */
export function PersonRow({
  name,
  secondaryName,
  note,
  noteLines = 1,
  picture,
  isGroup,
  isLast,
  onPress,
  action,
  statusText,
  chevron,
}: Props) {
  const content = (
    <>
      <Avatar
        uri={picture}
        size={AVATAR_SIZE}
        placeholder={isGroup ? 'xtongxunlu' : undefined}
        letter={isGroup ? undefined : initialLetter(name)}
      />
      <View style={styles.text}>
        <View style={styles.name}>
          <AppText kind="lead" numberOfLines={2} style={styles.shrinks}>
            {name}
          </AppText>
          {secondaryName && (
            <AppText kind="small" color="textFaint" numberOfLines={1} style={styles.shrinksFirst}>
              ({secondaryName})
            </AppText>
          )}
        </View>
        {note && (
          <AppText kind="small" color="textSoft" numberOfLines={noteLines}>
            {note}
          </AppText>
        )}
      </View>
      {statusText && (
        <AppText kind="small" color="textSoft">
          {statusText}
        </AppText>
      )}
      {chevron && <Icon name="xyoujiantou" size={18} color="textFaint" />}
    </>
  );
  return (
    <View style={styles.row}>
      {onPress ? (
        <Touchable
          accessibilityLabel={[name, note, statusText].filter(Boolean).join('，')}
          style={styles.person}
          onPress={onPress}
        >
          {content}
        </Touchable>
      ) : (
        <View style={styles.person}>{content}</View>
      )}
      {action && <Button size="small" {...action} />}
      {!isLast && <View style={styles.line} />}
    </View>
  );
}

const AVATAR_SIZE = 44;

const styles = StyleSheet.create({
  row: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: space.m },
  person: { flex: 1, minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: space.m },
  text: { flex: 1, paddingVertical: space.s },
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
