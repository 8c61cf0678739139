import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Dialog } from '../layers/Dialog';
import { space } from '../tokens';
import { SlideVerify } from './SlideVerify';

export const SLIDE_VERIFY_TITLE = '安全验证';

interface ContentProps {
  onVerifySuccess: () => void;
  /** Tells the user why the check is needed. */
  reason?: string;
  /** Text on the slider. */
  prompt?: string;
}

/** Slider with an explanation, for a dialog or sheet that is already open. */
export function SlideVerifyContent({ onVerifySuccess, reason = '请完成滑动验证以发送验证码', prompt }: ContentProps) {
  return (
    <View style={styles.check}>
      <AppText color="textSoft">{reason}</AppText>
      <SlideVerify text={prompt} onVerifySuccess={onVerifySuccess} />
    </View>
  );
}

interface Props {
  visible: boolean;
  onClose: () => void;
  onVerifySuccess: () => void;
}

/** Dialog in which the user must drag a slider before an SMS code is sent. */
export function SlideVerifyDialog({ visible, onClose, onVerifySuccess }: Props) {
  return (
    <Dialog visible={visible} title={SLIDE_VERIFY_TITLE} onClose={onClose}>
      <SlideVerifyContent onVerifySuccess={onVerifySuccess} />
    </Dialog>
  );
}

const styles = StyleSheet.create({ check: { gap: space.l } });
