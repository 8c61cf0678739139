/*
 * Shows a check mark, a fixed heading and the caller's text, centred, at the top of the
 * confirmation step. The heading takes its ref from `useStepTitle`, which lets StepFrame move the
 * accessibility focus to it when the step changes.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { useStepTitle } from './ApplicationFrame';

/** Everything is filled in, and one press is left. */
export const ConfirmHead = ({ text }: { text: string }) => (
  <View style={styles.head}>
    <View style={styles.sign}>
      <Icon name="check" size={40} color="success" strokeWidth={2.5} />
    </View>
    <AppText ref={useStepTitle()} kind="heading" center accessibilityRole="header">
      申请信息确认
    </AppText>
    <AppText color="textSoft" center>
      {text}
    </AppText>
  </View>
);

/**
 * The icon of 40 sits in the middle, (80 - 40) / 2 = 20 from each edge.
 */
const SIGN = 80;

const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: space.s, paddingVertical: space.l },
  sign: {
    width: SIGN,
    height: SIGN,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.s,
    borderRadius: radius.full,
    backgroundColor: colors.successSoft,
  },
});
