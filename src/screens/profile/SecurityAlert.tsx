import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import type { Open } from './useOpen';
import { useSecurityAlert } from './useSecurityAlert';

const LOOKS = {
  low: { word: '较低', color: 'danger', ground: 'dangerSoft' },
  medium: { word: '中等', color: 'warning', ground: 'warningSoft' },
} as const;

/** Warns of an account that is easily taken over. */
export function SecurityAlert({ open }: { open: Open }) {
  const { level, close, silence } = useSecurityAlert();
  if (!level) return null;
  const { word, color, ground } = LOOKS[level];

  return (
    <View style={[styles.card, { backgroundColor: colors[ground] }]}>
      <Icon name="xjinggao" color={color} />
      <View style={styles.words}>
        <AppText strong>账户安全等级{word}</AppText>
        <AppText kind="small" color="textSoft">
          建议完善账户安全信息，保护您的账户安全
        </AppText>
        <View style={styles.buttons}>
          <Button
            size="small"
            label="去完善"
            onPress={() => {
              close();
              open('AccountSecurity');
            }}
          />
          <Button size="small" kind="quiet" label="不再提示" onPress={() => void silence()} />
        </View>
      </View>
      <IconButton name="xguanbi" size={18} color="textSoft" label="关闭" style={styles.close} onPress={close} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: space.m, padding: space.l, borderRadius: radius.l },
  words: { flex: 1, gap: space.xxs },
  buttons: { flexDirection: 'row', gap: space.s, marginTop: space.s },
  close: { position: 'absolute', top: 0, right: 0 },
});
