/*
 * Puts a slider check and a cancel button into a dialog. Success is only reported through
 * `onVerifySuccess`; the dialog doesn't close itself, so the parent has to change `visible` in
 * both cases.
 */
import { Button } from '../../components/controls/Button';
import { SLIDER_TITLE, SliderCheck } from '../../components/controls/SliderCheck';
import { Dialog } from '../../components/layers/Dialog';

interface Props {
  visible: boolean;
  reason: string;
  onClose: () => void;
  onVerifySuccess: () => void;
}

/** Keeps machines from collecting phone numbers and licences. */
export function SafetyCheck({ visible, reason, onClose, onVerifySuccess }: Props) {
  return (
    <Dialog visible={visible} title={SLIDER_TITLE} onClose={onClose}>
      <SliderCheck reason={reason} prompt="向右拖动滑块完成验证" onVerifySuccess={onVerifySuccess} />
      <Button label="取消" kind="outline" size="medium" onPress={onClose} />
    </Dialog>
  );
}
