/*
 * Keeps the list of activities in local state, shows those that match the chosen filter and lets
 * the user delete one after a confirmation. Creating starts from the header button or the empty
 * state: both open a sheet of types, and the chosen type leads to an alert. Opening and editing
 * also end in an alert, so deleting is the only action here that changes the list.
 */
import { useState } from 'react';

import { IconButton } from '../../../components/controls/IconButton';
import { Sheet } from '../../../components/layers/Sheet';
import { usePendingAction } from '../../../components/layers/usePendingAction';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { EmptyState } from '../../../components/page/PageState';
import { presentAlert } from '../../../platform/alerts/alert';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { SampleDataPage } from '../SampleDataPage';
import {
  ACTIVITY_TYPES,
  getActivityTypeInfo,
  SAMPLE_ACTIVITIES,
  STATUS_FILTERS,
  type ShopActivity,
} from './activities';
import { ActivityCard } from './ActivityCard';

/**
 * Shared by the alerts that only need to be acknowledged.
 */
const OK_BUTTON = [{ text: '确定' }];

/** The shop's marketing activities, such as group purchases and discounts, with sample data. */
export function ActivityManage() {
  const [filter, setFilter] = useState('all');
  // Starts from the shared samples. Deleting makes a new array and leaves the samples as they are,
  // so a newly mounted page has all of them again.
  const [activities, setActivities] = useState(SAMPLE_ACTIVITIES);
  const [isTypeSheetOpen, setTypeSheetOpen] = useState(false);
  // The chosen action is handed over while the sheet is told to close, and the sheet's onClosed
  // then triggers it. That way the alert doesn't have to open on top of a sheet that is still
  // closing.
  const { closeAndRun, runPendingAction } = usePendingAction(() => setTypeSheetOpen(false));
  const shown = activities.filter(({ status }) => filter === 'all' || status === filter);
  // Fills the gap in the empty state's title: with the draft filter it reads 暂无草稿活动, and with all
  // activities the name is empty and it reads 暂无活动.
  const filterName = filter === 'all' ? '' : STATUS_FILTERS.find(({ key }) => key === filter)?.label;

  const handleDeleteActivity = async ({ id, name }: ShopActivity) => {
    // Made before the first wait and used for both dialogs, so the question and the later message
    // share one origin and one action name.
    const origin = { ...createDialogOrigin(), actionName: `活动「${name}」` };
    if (!(await showConfirm(origin, '删除活动', `确定要删除活动"${name}"吗？`, { no: '取消', isDestructive: true })))
      return;
    // Filters the list as it is at this moment, not as it was when the button was pressed, because
    // time passes while the question is open.
    setActivities((all) => all.filter((activity) => activity.id !== id));
    showAlert(origin, '提示', '活动已删除', OK_BUTTON);
  };
  const handleCreateActivity = (type: string) =>
    presentAlert('创建活动', `创建${getActivityTypeInfo(type).name}`, OK_BUTTON);

  return (
    <SampleDataPage
      title="活动管理"
      right={<IconButton name="xtianjia" label="创建活动" onPress={() => setTypeSheetOpen(true)} />}
      filters={STATUS_FILTERS}
      selectedFilter={filter}
      onSelectFilter={setFilter}
    >
      {shown.length === 0 && (
        <EmptyState
          title={`暂无${filterName}活动`}
          action={{ label: '创建活动', icon: 'xtianjia', onPress: () => setTypeSheetOpen(true) }}
        />
      )}
      {shown.map((activity) => (
        <ActivityCard
          key={activity.id}
          activity={activity}
          onOpen={() => presentAlert('活动详情', `活动：${activity.name}`, OK_BUTTON)}
          onEdit={() => presentAlert('编辑活动', `编辑活动：${activity.name}`, OK_BUTTON)}
          onDelete={() => void handleDeleteActivity(activity)}
        />
      ))}
      <Sheet
        visible={isTypeSheetOpen}
        title="选择活动类型"
        onClose={() => setTypeSheetOpen(false)}
        onClosed={runPendingAction}
      >
        <Section>
          {ACTIVITY_TYPES.map(({ type, name, icon, desc }) => (
            <ListRow
              key={type}
              icon={icon}
              label={name}
              note={desc}
              onPress={() => closeAndRun(() => handleCreateActivity(type))}
            />
          ))}
        </Section>
      </Sheet>
    </SampleDataPage>
  );
}
