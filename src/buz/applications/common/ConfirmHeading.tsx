/*
 * Places a check mark, a fixed heading and a text from the caller above the data to confirm. The
 * ref from `useStepHeadingRef` ties the heading to the surrounding StepScreen, which focuses it
 * after a change of step; without that ref, the focus wouldn't move here.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { useStepHeadingRef } from './ApplicationFormScreen';

/** The heading of the last step, when all fields are filled in. */
export const ConfirmHeading = ({ text }: { text: string }) => (
  <View style={styles.head}>
    <View style={styles.sign}>
      <Icon name="check" size={40} color="success" strokeWidth={2.5} />
    </View>
    <AppText ref={useStepHeadingRef()} kind="heading" center accessibilityRole="header">
      申请信息确认
    </AppText>
    <AppText color="textSoft" center>
      {text}
    </AppText>
  </View>
);

/**
 * Twice the icon's size of 40, which leaves a rim of 20 all around.
 */
const ICON_CIRCLE_SIZE = 80;

const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: space.s, paddingVertical: space.l },
  sign: {
    width: ICON_CIRCLE_SIZE,
    height: ICON_CIRCLE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.s,
    borderRadius: radius.full,
    backgroundColor: colors.successSoft,
  },
});
