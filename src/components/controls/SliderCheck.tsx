import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Dialog } from '../layers/Dialog';
import { space } from '../tokens';
import { SlideVerify } from './SlideVerify';

export const SLIDER_TITLE = '安全验证';

interface CheckProps {
  onVerifySuccess: () => void;
  /** What the check stands before. */
  reason?: string;
  /** On the slider itself. */
  prompt?: string;
}

/** What stands between a press on "send" and the SMS code, for a dialog or sheet that is open already. */
export function SliderCheck({ onVerifySuccess, reason = '请完成滑动验证以发送验证码', prompt }: CheckProps) {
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

/** The same in a dialog of its own. */
export function SliderDialog({ visible, onClose, onVerifySuccess }: Props) {
  return (
    <Dialog visible={visible} title={SLIDER_TITLE} onClose={onClose}>
      <SliderCheck onVerifySuccess={onVerifySuccess} />
    </Dialog>
  );
}

const styles = StyleSheet.create({ check: { gap: space.l } });
