import { useState } from 'react';

import type { SubmittedApplication } from '../../../api/account/corporateTransfer';
import { readId, type Id } from '../../../api/core/fields';
import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import type { ScreenData } from '../../../hooks/useScreenData';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { openBuzScreen } from '../../../services/navigation/openRoute';
import { useParams } from '../../../services/navigation/useParams';
import type { ApplyCheck } from './applicationDesk';
import { CorporateTransferSheet, type DueTransfer } from './transfer/CorporateTransferSheet';

type Place = { view: 'menu' | 'apply' | 'review' } | { view: 'reviewDetail'; id: Id };

/** A notice leads to all applications, or to the one that it names. */
function placeOf({ initialView, openDetailApplicationId }: ReturnType<typeof useParams<'AgentApply'>>): Place {
  const id = readId(openDetailApplicationId) ?? 0;
  if (Number(id) >= 1) return { view: 'reviewDetail', id };
  return { view: Number(id) > 0 || initialView === 'review' ? 'review' : 'menu' };
}

interface Options {
  route: 'AgentApply' | 'MerchantApply';
  form: { settleDraft: (isSettled: boolean) => void };
  check: ScreenData<ApplyCheck>;
  /** Told once an application is there that needs no transfer. */
  sent: string;
}

const NEEDS_TRANSFER =
  '您的申请已提交。您选了对公结算，还需要按下面说明转一小笔钱并点「我已打款」，我们才能继续往下审。';

/** Where people are between the menu, the form and what has become of it, and the transfer that a company still owes. */
export function useApplicationPlace({ route, form, check, sent }: Options) {
  const params = useParams(route);
  const wanted = placeOf(params);
  const [place, setPlace] = useState(wanted);
  // Another notice may lead to the screen that is open already.
  const [followed, setFollowed] = useState(params);
  if (wanted.view !== 'menu' && params !== followed) {
    setFollowed(params);
    setPlace(wanted);
  }
  const [due, setDue] = useState<DueTransfer>();
  const isUnmounted = useIsUnmounted();
  const openDetail = (id: Id) => setPlace({ view: 'reviewDetail', id });

  return {
    place,
    apply: () => setPlace({ view: 'apply' }),
    review: () => setPlace({ view: 'review' }),
    openDetail,
    openMenu: () => {
      form.settleDraft(false);
      setPlace({ view: 'menu' });
    },
    /** Over once people have read it. Whoever has gone on to something else, such as another application, stays there. */
    tellSent: async (
      origin: DialogOrigin,
      isStillThere: boolean,
      { id, corporate_transfer_verify: payload }: SubmittedApplication = {},
    ) => {
      check.setData(() => ({ hasPendingOrApproved: true }));
      setPlace((now) => (isStillThere && now.view === 'apply' ? { view: 'review' } : now));
      const transfer = id && payload ? { applicationId: id, payload } : undefined;
      const leadOn = () => {
        if (!transfer || !isUnmounted.current) return setDue(transfer);
        // Whoever has left meanwhile finds it on the application's own page.
        const params = { initialView: 'review' as const, openDetailApplicationId: transfer.applicationId };
        return openBuzScreen({ screen: route, params });
      };
      await showAlertAndWait(origin, '提交成功', transfer ? NEEDS_TRANSFER : sent, [{ text: '确定', onPress: leadOn }]);
    },
    transfer: (
      <CorporateTransferSheet
        bizType={route === 'AgentApply' ? 'agent_apply' : 'merchant_apply'}
        due={due}
        onClose={() => setDue(undefined)}
        onSubmitted={openDetail}
      />
    ),
  };
}
