/*
 * Shows a bottom sheet that unlinks a sign-in app after the user enters an SMS code sent to their
 * own phone. The typed code is kept here, while sending it to the phone is left to
 * `useOwnPhoneCode`. Submitting checks the code's form, sends the change through
 * `sendAccountChange`, then updates the profile in the store and closes the sheet.
 */
import { useState } from 'react';

import { ContactVerificationFields } from '../../../components/controls/ContactVerificationFields';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { VerifiedFormSheet } from '../../../components/layers/VerifiedFormSheet';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { LINKED_APPS, type LinkedApp } from './linkedApps';
import { sendAccountChange } from './sendAccountChange';
import { useOwnPhoneCode } from './useOwnPhoneCode';
import type { SecurityStatus } from './useSecurityStatus';

interface Props {
  visible: boolean;
  app: LinkedApp;
  status: SecurityStatus;
  onClose: () => void;
}

/** Unlinks WeChat or Apple, so that the user can't sign in with it any more. */
export function UnlinkSignInAppSheet({ visible, app, status, onClose }: Props) {
  const accountCode = useOwnPhoneCode();
  const [code, setCode] = useState('');
  const { busy, run } = useOneAtATime();
  const { name, profileField, unlink } = LINKED_APPS[app];

  // `visible` is only a prop, so the state can outlive a closed sheet. Without clearing it, the
  // old code would still be filled in at the next opening.
  const close = () => {
    accountCode.reset();
    setCode('');
    onClose();
  };

  const prepareClose = useRunUnlessClosed(visible, close);

  const handleConfirmSocialUnbind = () =>
    run(async (origin) => {
      // Surrounding spaces are tolerated: " 123456 " passes and is sent as "123456", while "12345"
      // stops here with an alert and no request.
      if (!/^\d{6}$/.test(code.trim())) return presentAlert('提示', '请输入6位数字验证码');
      // Must be called before the request, while the sheet is still open. If the user closes it
      // during the wait, `close` isn't run a second time.
      const closeIfStillOpen = prepareClose();
      await sendAccountChange(
        {
          kind: 'unlink',
          profileField,
          content: false,
          actionName: `解绑${name}`,
          unsavedData: { code: code.trim() },
          send: ({ unsavedData }) => unlink(unsavedData),
          failureMessage: '解绑失败',
        },
        async (result, origin) => {
          // On failure the sheet stays open and keeps the typed code.
          if (showReasonIfNotDone(result, origin)) return;
          // Runs even if the sheet was closed meanwhile, because the account has changed either
          // way.
          status.update({ [profileField]: false });
          await showAlertAndWait(origin, '提示', result.message || '已解绑', [{ text: '确定' }]);
          closeIfStillOpen();
        },
        origin,
      );
    });

  return (
    <VerifiedFormSheet
      visible={visible}
      title={`解绑${name}`}
      slider={accountCode.slider}
      submitLabel="确认解绑"
      busy={busy}
      onSubmit={() => void handleConfirmSocialUnbind()}
      onClose={close}
    >
      <ContactVerificationFields
        required
        recipient={accountCode.recipient}
        smsCode={accountCode}
        placeholder="请输入短信验证码"
        code={code}
        onCodeChange={setCode}
        onSend={() => accountCode.send('unlink_social', '请先绑定手机号')}
      />
    </VerifiedFormSheet>
  );
}
