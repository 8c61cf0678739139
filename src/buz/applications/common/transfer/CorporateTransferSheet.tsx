import type { ApplicationKind, CorporateTransferVerify } from '../../../../api/account/corporateTransfer';
import type { Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { TextLink } from '../../../../components/controls/TextLink';
import { Sheet } from '../../../../components/layers/Sheet';
import { CorporateTransferVerifyPanel } from './CorporateTransferVerifyPanel';

/** An application that was just sent, and the transfer that it still needs. */
export interface DueTransfer {
  applicationId: Id;
  payload: CorporateTransferVerify;
}

interface Props {
  bizType: ApplicationKind;
  due?: DueTransfer;
  /** It can be made later, from the application's own page. */
  onClose: () => void;
  onSubmitted: (applicationId: Id) => void;
}

export const CorporateTransferSheet = ({ bizType, due, onClose, onSubmitted }: Props) => (
  <Sheet largeTitle visible={due !== undefined} title="对公打款验证" onClose={onClose}>
    <AppText kind="small" color="warning">
      请尽快完成，否则将影响入驻审核通过
    </AppText>
    {due && (
      <CorporateTransferVerifyPanel
        bizType={bizType}
        {...due}
        onSubmitted={() => {
          onClose();
          onSubmitted(due.applicationId);
        }}
      />
    )}
    <TextLink color="textSoft" label="稍后完成，可在「审核进度 → 查看详情」中继续" onPress={onClose} />
  </Sheet>
);
