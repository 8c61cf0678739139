import { useState } from 'react';

import { IconButton } from '../../../components/controls/IconButton';
import { Sheet } from '../../../components/layers/Sheet';
import { useRunAfterClose } from '../../../components/layers/useRunAfterClose';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { EmptyState } from '../../../components/page/PageState';
import { presentAlert } from '../../../platform/alerts/alert';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { SamplePage } from '../SamplePage';
import { ACTIVITY_TYPES, FILTERS, getActivityTypeInfo, SAMPLES, type ShopActivity } from './activities';
import { ActivityCard } from './ActivityCard';

const OK = [{ text: '确定' }];

/** What a shop does to be noticed: group buys, hours of low prices, discounts. */
export function ActivityManage() {
  const [filter, setFilter] = useState('all');
  const [activities, setActivities] = useState(SAMPLES);
  const [choosingType, setChoosingType] = useState(false);
  const { closeAndRun, runPendingAction } = useRunAfterClose(() => setChoosingType(false));
  const shown = activities.filter(({ status }) => filter === 'all' || status === filter);
  const filterName = filter === 'all' ? '' : FILTERS.find(({ key }) => key === filter)?.label;

  const handleDeleteActivity = async ({ id, name }: ShopActivity) => {
    const origin = { ...createDialogOrigin(), actionName: `活动「${name}」` };
    if (!(await showConfirm(origin, '删除活动', `确定要删除活动"${name}"吗？`, { no: '取消', isDestructive: true })))
      return;
    setActivities((all) => all.filter((activity) => activity.id !== id));
    showAlert(origin, '提示', '活动已删除', OK);
  };
  const handleCreateActivity = (type: string) => presentAlert('创建活动', `创建${getActivityTypeInfo(type).name}`, OK);

  return (
    <SamplePage
      title="活动管理"
      right={<IconButton name="xtianjia" label="创建活动" onPress={() => setChoosingType(true)} />}
      filters={FILTERS}
      chosen={filter}
      onChoose={setFilter}
    >
      {shown.length === 0 && (
        <EmptyState
          title={`暂无${filterName}活动`}
          action={{ label: '创建活动', icon: 'xtianjia', onPress: () => setChoosingType(true) }}
        />
      )}
      {shown.map((activity) => (
        <ActivityCard
          key={activity.id}
          activity={activity}
          onOpen={() => presentAlert('活动详情', `活动：${activity.name}`, OK)}
          onEdit={() => presentAlert('编辑活动', `编辑活动：${activity.name}`, OK)}
          onDelete={() => void handleDeleteActivity(activity)}
        />
      ))}
      <Sheet
        visible={choosingType}
        title="选择活动类型"
        onClose={() => setChoosingType(false)}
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
    </SamplePage>
  );
}
