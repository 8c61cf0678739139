/*
 * Shows a dismissible warning card whose wording and colours depend on the account's security
 * level. The useSecurityAlert hook decides whether there is a level to warn about and supplies
 * both ways of dismissing the card. This component only maps the level to its look and connects
 * the buttons.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { IconButton } from '../../components/controls/IconButton';
import { TextLink } from '../../components/controls/TextLink';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import type { OpenOrLogin } from './useOpenOrLogin';
import { useSecurityAlert } from './useSecurityAlert';

/**
 * The keys must cover the levels that the hook can return. The colours are token names: Icon takes
 * the name, while the card's style looks it up in colors.
 */
const LEVEL_STYLES = {
  low: { text: '较低', color: 'danger', background: 'dangerSoft' },
  medium: { text: '中等', color: 'warning', background: 'ticket' },
} as const;

/** Warns the user if the account has too little protection, such as no password. */
export function SecurityAlert({ openOrLogin }: { openOrLogin: OpenOrLogin }) {
  const { level, hideForNow, neverShowAgain } = useSecurityAlert();
  // Without a level there is nothing to draw, and the lookup below would have no matching entry.
  if (!level) return null;
  const { text, color, background } = LEVEL_STYLES[level];

  return (
    <View style={[styles.card, { backgroundColor: colors[background] }]}>
      <Icon name="shieldAlert" color={color} />
      <View style={styles.words}>
        <AppText strong>账户安全等级{text}</AppText>
        <AppText kind="caption" color="textSoft">
          建议完善账户安全信息，保护您的账户安全
        </AppText>
        <View style={styles.links}>
          <TextLink
            label="去完善"
            onPress={() => {
              // Following the advice also dismisses the card, just as the close button does.
              hideForNow();
              openOrLogin('AccountSecurity');
            }}
          />
          <TextLink label="不再提示" color="textSoft" onPress={() => void neverShowAgain()} />
        </View>
      </View>
      <IconButton name="xguanbi" size={20} color="textSoft" label="关闭" onPress={hideForNow} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingTop: space.m,
    paddingLeft: space.l,
    paddingRight: space.xs,
    paddingBottom: space.xs,
    borderRadius: radius.m,
  },
  words: { flex: 1 },
  links: { flexDirection: 'row', gap: space.xl },
});
