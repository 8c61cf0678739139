/*
 * Connects the user's own campaign orders with their filters and card actions. The tab, the
 * sub-tab and the filter are kept here and handed down to the filter controls and the list as
 * props, and the sub-tab also decides which group buys are loaded. A press on a card's action runs
 * as one task per order: do the work, show its message, then reload both lists. The sub-tab can
 * also be preset by a route parameter.
 */
import { useState } from 'react';

import { Tabs } from '../../../components/controls/Tabs';
import { HeaderLink } from '../../../components/controls/TextLink';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { hasActiveFilter, type ActivityFilter } from '../../../services/campaigns/activityFilters';
import { canCancelCutOneItem, type CutOneOrder } from '../../../services/campaigns/cutOneOrder';
import {
  groupBuyPromoterCanCancelOrExit,
  groupBuyPromoterCancelActionLabel,
  type GroupBuyOrder,
} from '../../../services/campaigns/groupBuyOrder';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useParams } from '../../../services/navigation/useParams';
import { confirmAndCancelBargain, confirmAndCancelGroupBuy, confirmAndExitGroupBuy } from '../cancelOrder';
import { BargainCard, GroupBuyCard, type CardAction } from './ActivityCard';
import { ActivityFilters } from './ActivityFilters';
import { ActivityList } from './ActivityList';
import { useCampaignOrders, type SubTab } from './useCampaignOrders';

/**
 * The keys also index the statuses below and give the tab state its type, so a new tab needs an
 * entry in both places.
 */
const TABS = [
  { key: 'groupBuy', label: '拼单' },
  { key: 'cutOne', label: '砍一刀' },
] as const;

/** Shows the user's campaigns: group buys (拼单) that they have started or joined, and bargains (砍一刀). */
export function DrMyActivities() {
  const navigation = useAppNavigation();
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('groupBuy');
  const [subTab, setSubTab] = useRequestedSubTab();
  // The order number and the days are shared by both tabs: a number typed under 拼单 still applies
  // after switching to 砍一刀.
  const [sharedFilter, setSharedFilter] = useState<Omit<ActivityFilter, 'status'>>(NO_FILTER);
  // Group buys and bargains have different statuses, so each tab keeps its own. It is still there
  // when the user comes back to the tab.
  const [statuses, setStatuses] = useState({ groupBuy: '', cutOne: '' });
  const filter = { ...sharedFilter, status: statuses[tab] };
  // Both lists are requested whichever tab is shown. Only the group buys depend on the sub-tab.
  const { groupBuys, bargains } = useCampaignOrders(subTab);
  const { isBusy, busyKeys, run } = useOneAtATime();

  // Builds the button of a card. The work gets the order and the origin for its dialogs, and
  // resolves to a message for the user, or to undefined if there is nothing to show.
  const createAction = <Order extends GroupBuyOrder | CutOneOrder>(
    order: Order,
    label: string,
    work: (origin: DialogOrigin, order: Order) => Promise<string | undefined>,
  ): CardAction => {
    // Add the tab to the key: a group buy and a bargain can have the same order id.
    const busyKey = `${tab} ${order.id}`;
    return {
      label: isBusy(busyKey) ? '处理中…' : label,
      disabled: isBusy(busyKey),
      onPress: () =>
        void run(busyKey, async (dialogOrigin) => {
          // Adds the order's title to a copy of the origin, so that dialogs can name the order
          // they are about.
          const origin = { ...dialogOrigin, actionName: `「${order.title}」` };
          const done = await work(origin, order);
          if (done) showAlert(origin, '提示', done);
          // Runs whether or not there was a message. It is awaited inside the task, so the task
          // doesn't end before both lists have reloaded.
          await Promise.all([groupBuys.reload(), bargains.reload()]);
        }),
    };
  };

  // In the joined sub-tab the user can only leave a group; in the other one they act on a group
  // they started, with a label that depends on the order. Undefined means that the card gets no
  // action.
  const actionForGroup = (order: GroupBuyOrder): CardAction | undefined => {
    if (subTab === 'joined')
      return canExitJoinedGroup(order) ? createAction(order, '退出参团', confirmAndExitGroupBuy) : undefined;
    return groupBuyPromoterCanCancelOrExit(order)
      ? createAction(order, groupBuyPromoterCancelActionLabel(order), confirmAndCancelGroupBuy)
      : undefined;
  };

  // A joined group that has a share id opens as a participation and without an orderId. In all
  // other cases the order's own id is passed.
  const openGroup = (item: GroupBuyOrder) =>
    navigation.push(
      'DrGroupBuyDetail',
      subTab === 'joined' && item.shareUuid ? { fromParticipation: true, item } : { orderId: item.id, item },
    );

  const filters = (
    <ActivityFilters
      tab={tab}
      subTab={subTab}
      onChooseSubTab={setSubTab}
      filter={filter}
      onChange={({ status, ...others }) => {
        // Splits the new filter again: the status goes to the current tab only, the rest to both.
        // Choosing a status under 拼单 leaves the one under 砍一刀 unchanged.
        setSharedFilter(others);
        setStatuses({ ...statuses, [tab]: status });
      }}
      onClear={() => {
        // Clears the status of the hidden tab too, so no filter is left over when the user
        // switches.
        setSharedFilter(NO_FILTER);
        setStatuses({ groupBuy: '', cutOne: '' });
      }}
    />
  );
  // The busy keys are passed as extraData so that the list gets a changed value when an action
  // starts or ends, even though the orders are still the same.
  const listProps = { filter, filters, isFiltering: hasActiveFilter(filter), extraData: busyKeys };

  // The page itself doesn't scroll because the list does. The key on the group buy list makes
  // React create a new list for each sub-tab, so the scroll position of one isn't carried over to
  // the other.
  return (
    <Screen
      scroll={false}
      header={
        <ScreenHeader
          title="我的拼团"
          right={<HeaderLink label="规则" onPress={() => navigation.navigate('TalentRules')} />}
        />
      }
    >
      <Tabs fullWidth tabs={TABS} selectedKey={tab} onSelect={setTab} />
      {tab === 'groupBuy' ? (
        <ActivityList
          key={subTab}
          {...listProps}
          screenData={groupBuys}
          isJoined={subTab === 'joined'}
          emptyTitle={subTab === 'joined' ? '暂无参团记录' : '暂无发起记录'}
          render={(order) => (
            <GroupBuyCard
              order={order}
              isJoined={subTab === 'joined'}
              action={actionForGroup(order)}
              onPress={() => openGroup(order)}
            />
          )}
        />
      ) : (
        <ActivityList
          {...listProps}
          screenData={bargains}
          emptyTitle="暂无砍价记录"
          render={(order) => (
            <BargainCard
              order={order}
              action={
                canCancelCutOneItem(order) ? createAction(order, '取消砍一刀', confirmAndCancelBargain) : undefined
              }
              onPress={() => navigation.push('DrCutOneDetail', { orderId: order.id, item: order })}
            />
          )}
        />
      )}
    </Screen>
  );
}

/**
 * Serves as the initial and as the cleared filter. That works because changes replace the stored
 * object and don't modify it.
 */
const NO_FILTER = { orderNumber: '', days: {} };

/** Selects the sub-tab from the route parameter when the screen opens, and again each time it becomes visible. */
function useRequestedSubTab() {
  const { initialGroupBuySubTab: initial } = useParams('DrMyActivities');
  // Any other value of the parameter counts as no request.
  const requested = initial === 'promoter' || initial === 'joined' ? initial : undefined;
  const state = useState<SubTab>(requested ?? 'promoter');
  const isScreenVisible = useIsScreenVisible();
  const [wasVisible, setWasVisible] = useState(isScreenVisible);
  // Setting state during rendering makes React render again at once, before the old sub-tab is
  // shown. The comparison is essential: without it, each render would trigger the next one.
  if (isScreenVisible !== wasVisible) {
    setWasVisible(isScreenVisible);
    // Applies only when the screen becomes visible, so the user can still switch while it stays
    // open. With 'joined' requested, switching to 'promoter', opening an order and coming back
    // selects 'joined' again.
    if (isScreenVisible && requested) state[1](requested);
  }
  return state;
}

/**
 * The group must be ongoing and the user's own payment made or pending. A missing payment status
 * becomes a text that isn't in the list, so the answer is no.
 */
const canExitJoinedGroup = ({ status, participantPaymentStatus }: GroupBuyOrder) =>
  status === 'ongoing' && ['paid', 'pending'].includes(participantPaymentStatus ?? '');
