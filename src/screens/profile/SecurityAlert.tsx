import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { IconButton } from '../../components/controls/IconButton';
import { TextLink } from '../../components/controls/TextLink';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import type { Open } from './useOpen';
import { useSecurityAlert } from './useSecurityAlert';

const LOOKS = {
  low: { word: '较低', color: 'danger', ground: 'dangerSoft' },
  medium: { word: '中等', color: 'warning', ground: 'ticket' },
} as const;

/** Warns of an account that is easily taken over. */
export function SecurityAlert({ open }: { open: Open }) {
  const { level, close, silence } = useSecurityAlert();
  if (!level) return null;
  const { word, color, ground } = LOOKS[level];

  return (
    <View style={[styles.card, { backgroundColor: colors[ground] }]}>
      <Icon name="shieldAlert" color={color} />
      <View style={styles.words}>
        <AppText strong>账户安全等级{word}</AppText>
        <AppText kind="caption" color="textSoft">
          建议完善账户安全信息，保护您的账户安全
        </AppText>
        <View style={styles.links}>
          <TextLink
            label="去完善"
            onPress={() => {
              close();
              open('AccountSecurity');
            }}
          />
          <TextLink label="不再提示" color="textSoft" onPress={() => void silence()} />
        </View>
      </View>
      <IconButton name="xguanbi" size={20} color="textSoft" label="关闭" onPress={close} />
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
