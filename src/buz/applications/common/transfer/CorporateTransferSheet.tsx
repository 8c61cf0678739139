import type { ApplicationKind, CorporateTransferVerify } from '../../../../api/account/corporateTransfer';
import type { Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { TextLink } from '../../../../components/controls/TextLink';
import { Sheet } from '../../../../components/layers/Sheet';
import { CorporateTransferVerifyPanel } from './CorporateTransferVerifyPanel';

/** The small bank transfer that a company still has to make to verify its account. */
export interface DueTransfer {
  applicationId: Id;
  payload: CorporateTransferVerify;
}

interface Props {
  bizType: ApplicationKind;
  dueTransfer?: DueTransfer;
  /** Called when the user closes the sheet. They can still make the transfer later, on the page of the application. */
  onClose: () => void;
  onSubmitted: (applicationId: Id) => void;
}

export const CorporateTransferSheet = ({ bizType, dueTransfer, onClose, onSubmitted }: Props) => (
  <Sheet largeTitle visible={dueTransfer !== undefined} title="对公打款验证" onClose={onClose}>
    <AppText kind="small" color="warning">
      请尽快完成，否则将影响入驻审核通过
    </AppText>
    {dueTransfer && (
      <CorporateTransferVerifyPanel
        bizType={bizType}
        {...dueTransfer}
        onSubmitted={() => {
          onClose();
          onSubmitted(dueTransfer.applicationId);
        }}
      />
    )}
    <TextLink color="textSoft" label="稍后完成，可在「审核进度 → 查看详情」中继续" onPress={onClose} />
  </Sheet>
);
