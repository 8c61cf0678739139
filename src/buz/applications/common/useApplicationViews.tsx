import { useState } from 'react';

import type { SubmittedApplication } from '../../../api/account/corporateTransfer';
import { readId, type Id } from '../../../api/core/fields';
import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import type { ScreenData } from '../../../hooks/useScreenData';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { openBuzScreen } from '../../../services/navigation/openRoute';
import { useParams } from '../../../services/navigation/useParams';
import type { ApplyCheck } from './applicationConfig';
import { CorporateTransferSheet, type DueTransfer } from './transfer/CorporateTransferSheet';

type ViewState = { view: 'menu' | 'apply' | 'review' } | { view: 'reviewDetail'; id: Id };

/** Returns the view that the route's parameters ask for. Notifications can open the list or a single application. */
function getRequestedView({
  initialView,
  openDetailApplicationId,
}: ReturnType<typeof useParams<'AgentApply'>>): ViewState {
  const id = readId(openDetailApplicationId) ?? 0;
  if (Number(id) >= 1) return { view: 'reviewDetail', id };
  return { view: Number(id) > 0 || initialView === 'review' ? 'review' : 'menu' };
}

interface Options {
  route: 'AgentApply' | 'MerchantApply';
  form: { setDraftDecided: (isDecided: boolean) => void };
  check: ScreenData<ApplyCheck>;
  /** The success message if the user doesn't have to verify a company account by a transfer. */
  submittedMessage: string;
}

const NEEDS_TRANSFER =
  '您的申请已提交。您选了对公结算，还需要按下面说明转一小笔钱并点「我已打款」，我们才能继续往下审。';

/**
 * Switches between the views of an application screen: menu, form, list and detail. Also shows the bank transfer that a
 * company has to make after applying.
 */
export function useApplicationViews({ route, form, check, submittedMessage }: Options) {
  const params = useParams(route);
  const requestedView = getRequestedView(params);
  const [viewState, setViewState] = useState(requestedView);
  // A notification can also open this screen while it is already visible. Switch to the requested view then.
  const [handledParams, setHandledParams] = useState(params);
  if (requestedView.view !== 'menu' && params !== handledParams) {
    setHandledParams(params);
    setViewState(requestedView);
  }
  const [dueTransfer, setDueTransfer] = useState<DueTransfer>();
  const isUnmounted = useIsUnmounted();
  const openDetail = (id: Id) => setViewState({ view: 'reviewDetail', id });

  return {
    viewState,
    openForm: () => setViewState({ view: 'apply' }),
    openList: () => setViewState({ view: 'review' }),
    openDetail,
    openMenu: () => {
      form.setDraftDecided(false);
      setViewState({ view: 'menu' });
    },
    /**
     * Shows the success message, and resolves when the user has closed it. The view only changes if the user is still
     * on the submitted form.
     */
    showSubmitted: async (
      origin: DialogOrigin,
      isFormUnchanged: boolean,
      { id, corporate_transfer_verify: payload }: SubmittedApplication = {},
    ) => {
      check.setData(() => ({ hasPendingOrApproved: true }));
      setViewState((now) => (isFormUnchanged && now.view === 'apply' ? { view: 'review' } : now));
      const transfer = id && payload ? { applicationId: id, payload } : undefined;
      const openTransfer = () => {
        if (!transfer || !isUnmounted.current) return setDueTransfer(transfer);
        // The user has left this screen in the meantime. Open the application's detail page, which also shows the
        // transfer.
        const params = { initialView: 'review' as const, openDetailApplicationId: transfer.applicationId };
        return openBuzScreen({ screen: route, params });
      };
      await showAlertAndWait(origin, '提交成功', transfer ? NEEDS_TRANSFER : submittedMessage, [
        { text: '确定', onPress: openTransfer },
      ]);
    },
    transferSheet: (
      <CorporateTransferSheet
        bizType={route === 'AgentApply' ? 'agent_apply' : 'merchant_apply'}
        dueTransfer={dueTransfer}
        onClose={() => setDueTransfer(undefined)}
        onSubmitted={openDetail}
      />
    ),
  };
}
