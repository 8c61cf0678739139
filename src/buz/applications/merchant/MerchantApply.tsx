import { useState } from 'react';

import type { SubmittedApplication } from '../../../api/account/corporateTransfer';
import type { Id } from '../../../api/core/fields';
import { useHolder } from '../../../domains/money/useHolder';
import { showAlert } from '../../../platform/alerts/alert';
import { useAuth } from '../../../services/session/AuthContext';
import { CorporateTransferSheet, type DueTransfer } from '../common/transfer/CorporateTransferSheet';
import { useApplicationForm } from '../common/useApplicationForm';
import { ApplyView } from './ApplyView';
import { MenuView, useApplyCheck } from './MenuView';
import { EMPTY, hasContent, merchantDrafts } from './merchantForm';
import { restoreDraft } from './restoreDraft';
import { DetailView } from './review/DetailView';
import { ReviewView } from './review/ReviewView';
import { useReentry } from './useReentry';

/** Applying to open a shop, and what has become of it. */
export function MerchantApply() {
  const { lastPersonKey } = useAuth();
  // What somebody has filled in is not for the next one who signs in.
  return <Application key={lastPersonKey} />;
}

type View = 'menu' | 'apply' | 'review' | 'reviewDetail';

function Application() {
  const { realName = '', idCard = '' } = useHolder().data ?? {};
  const check = useApplyCheck();
  const [view, setView] = useState<View>('menu');
  const [detailId, setDetailId] = useState<Id>();
  const [due, setDue] = useState<DueTransfer>();
  const form = useApplicationForm({
    drafts: merchantDrafts,
    empty: EMPTY,
    hasContent,
    restore: restoreDraft,
    account: { legalPersonName: realName, legalPersonIdCard: idCard },
    idCard,
  });
  const reentry = useReentry(form);

  const apply = () => setView('apply');
  const openMenu = () => {
    form.settleDraft(false);
    setView('menu');
  };
  const openDetail = (id: Id) => {
    setDetailId(id);
    setView('reviewDetail');
  };

  const tellSent = ({ id, corporate_transfer_verify: payload }: SubmittedApplication = {}) => {
    check.put({ hasPendingOrApproved: true });
    setView('review');
    const transfer = id && payload ? { applicationId: id, payload } : undefined;
    showAlert(
      '提交成功',
      transfer
        ? '您的申请已提交。您选了对公结算，还需要按下面说明转一小笔钱并点「我已打款」，我们才能继续往下审。'
        : '您的店铺商家申请已提交，我们将在1-3个工作日内完成审核，请耐心等待。审核结果将通过短信通知您。',
      [{ text: '确定', onPress: () => setDue(transfer) }],
    );
  };

  return (
    <>
      {view === 'menu' && <MenuView reentry={reentry} onApply={apply} onReview={() => setView('review')} />}
      {view === 'apply' && <ApplyView form={form} onBack={openMenu} onSent={tellSent} />}
      {view === 'review' && <ReviewView onApply={apply} onOpen={openDetail} onBack={openMenu} />}
      {view === 'reviewDetail' && detailId !== undefined && (
        <DetailView id={detailId} reentry={reentry} onApply={apply} onBack={() => setView('review')} />
      )}
      <CorporateTransferSheet
        bizType="merchant_apply"
        due={due}
        onClose={() => setDue(undefined)}
        onSubmitted={openDetail}
      />
    </>
  );
}
