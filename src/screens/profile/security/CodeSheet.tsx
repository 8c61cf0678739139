/*
 * Frames an account change that needs a code: phone, code field, the caller's own fields and the
 * two buttons. It keeps no state itself. The typed values belong to the caller, while sending,
 * countdown and the slider check come from `accountCode`. As long as the slider check is wanted,
 * it takes the place of the whole form.
 */
import { Button, ButtonRow } from '../../../components/controls/Button';
import { CodeField } from '../../../components/controls/CodeField';
import { SLIDER_TITLE, SliderCheck } from '../../../components/controls/SliderCheck';
import { TextField } from '../../../components/controls/TextField';
import { Sheet } from '../../../components/layers/Sheet';
import { maskPhone } from '../../../services/maskPhone';
import type { AccountCode } from './useAccountCode';

interface Props {
  visible: boolean;
  title: string;
  accountCode: AccountCode;
  code: string;
  onCodeChange: (code: string) => void;
  /** What is to be changed. */
  children: React.ReactNode;
  submitLabel: string;
  busy: boolean;
  onSubmit: () => void;
  onClose: () => void;
}

/** A change of the account that a code to its own phone proves. */
export function CodeSheet({
  visible,
  title,
  accountCode,
  code,
  onCodeChange,
  children,
  submitLabel,
  busy,
  onSubmit,
  onClose,
}: Props) {
  const { slider, phone, secondsLeft, sending, send } = accountCode;
  // Cancel button and sheet share this path, so the code state is dropped whichever way the user
  // leaves the form, and only then is the caller told.
  const close = () => {
    accountCode.forget();
    onClose();
  };
  // Closing this sheet calls the slider's own handler and not `close`, so the change itself goes
  // on. What was typed survives the swap because the caller holds it.
  if (slider.visible) {
    return (
      <Sheet visible={visible} title={SLIDER_TITLE} onClose={slider.onClose}>
        <SliderCheck onVerifySuccess={slider.onVerifySuccess} />
      </Sheet>
    );
  }
  return (
    <Sheet
      visible={visible}
      title={title}
      onClose={close}
      footer={
        <ButtonRow>
          <Button kind="outline" label="取消" onPress={close} />
          <Button label={submitLabel} busy={busy} onPress={onSubmit} />
        </ButtonRow>
      }
    >
      <TextField required label="手机号" disabled value={phone ? maskPhone(phone) : '未绑定'} onChangeText={() => {}} />
      <CodeField
        required
        label="验证码"
        placeholder="请输入验证码"
        sendLabel="发送验证码"
        secondsUnit="秒后重发"
        secondsLeft={secondsLeft}
        sendDisabled={sending}
        value={code}
        onSend={send}
        onChangeText={onCodeChange}
      />
      {children}
    </Sheet>
  );
}
