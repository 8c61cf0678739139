import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Figure } from '../../../components/base/Figure';
import { Input } from '../../../components/base/Input';
import { colors, space, typography } from '../../../components/tokens';

interface Props {
  value: string;
  /** What others read while staff are looking at the new words, which stand fast until then. */
  inForce?: string;
  onChange: (bio: string) => void;
}

const LONGEST = 200;

export const Introduction = ({ value, inForce, onChange }: Props) => {
  const isHeld = inForce !== undefined;
  return (
    <View style={styles.area}>
      <Input
        multiline
        accessibilityLabel="个人简介"
        placeholder="介绍一下自己吧..."
        maxLength={LONGEST}
        editable={!isHeld}
        value={value}
        style={[styles.input, isHeld && styles.held]}
        onChangeText={onChange}
      />
      <AppText kind="small" color="textFaint" style={styles.count}>
        <Figure size="xs" color="textFaint">
          {value.length}
        </Figure>
        /{LONGEST}
      </AppText>
      {isHeld && (
        <AppText kind="small" color="textSoft">
          当前简介：{inForce || '（无）'}
        </AppText>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  area: { gap: space.s, paddingVertical: space.m, paddingHorizontal: space.l },
  input: {
    minHeight: 3 * typography.lead.lineHeight,
    lineHeight: typography.lead.lineHeight,
    textAlignVertical: 'top',
  },
  held: { color: colors.textFaint },
  count: { textAlign: 'right' },
});
