import { Button } from '../../components/controls/Button';
import { SLIDE_VERIFY_TITLE, SlideVerifyContent } from '../../components/controls/SlideVerifyDialog';
import { Dialog } from '../../components/layers/Dialog';

interface Props {
  visible: boolean;
  reason: string;
  onClose: () => void;
  onVerifySuccess: () => void;
}

/** Asks the user to move a slider, so that bots can't collect phone numbers and certificates of shops. */
export function HumanCheckDialog({ visible, reason, onClose, onVerifySuccess }: Props) {
  return (
    <Dialog visible={visible} title={SLIDE_VERIFY_TITLE} onClose={onClose}>
      <SlideVerifyContent reason={reason} prompt="向右拖动滑块完成验证" onVerifySuccess={onVerifySuccess} />
      <Button label="取消" kind="outline" size="medium" onPress={onClose} />
    </Dialog>
  );
}
