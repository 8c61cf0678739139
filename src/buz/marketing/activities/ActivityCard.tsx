/*
 * Shows one activity as a card: its type and status, its period, three result counts and the
 * buttons that fit its status. Type and status arrive as plain strings and are turned into names,
 * icons and tones by the lookups in activities. The card changes nothing itself; opening, editing
 * and deleting go to the caller, and only the results are shown from here.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Icon } from '../../../components/icons/Icon';
import { IconWithCircle } from '../../../components/icons/IconWithCircle';
import { colors, space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import { formatDayAndTime } from '../../common/formatDayAndTime';
import { getActivityTypeInfo, getStatusInfo, type ShopActivity } from './activities';

interface Props {
  activity: ShopActivity;
  onOpen: () => void;
  onEdit: () => void;
  onDelete: () => void;
}

/** A marketing activity, such as a group purchase, with its results. */
export function ActivityCard({ activity, onOpen, onEdit, onDelete }: Props) {
  // The type is left out here because the name is needed for the type's display info below.
  const { name, status, startTime, endTime, productCount, participantCount, salesCount } = activity;
  const type = getActivityTypeInfo(activity.type);
  // An unlisted status still gets a text and a tone from the lookup, so the tag is never blank.
  const { text, tone } = getStatusInfo(status);
  // One list feeds both the columns on the card and the alert, so the two show the same figures in
  // the same order. The labels serve as keys and must differ.
  const results = [
    { label: '商品数', count: productCount },
    { label: '参与人数', count: participantCount },
    { label: '销量', count: salesCount },
  ];
  // Joins the counts into one line each under the activity's name. The first sample gives 商品数：3,
  // then 参与人数：186, then 销量：174.
  const showResults = () => presentAlert(name, results.map(({ label, count }) => `${label}：${count}`).join('\n'));
  // The buttons depend on the status. A draft gets edit, delete and details; a pending activity
  // gets data, delete and details; an ongoing one gets data and details, but no delete while it
  // runs; an ended one gets delete and details. The activity's name goes along as a suffix to tell
  // the same button on different cards apart.
  return (
    <Card style={styles.card}>
      <View style={styles.line}>
        <IconWithCircle name={type.icon} circleColor={type.circleColor} />
        <View style={styles.fill}>
          <AppText kind="title">{name}</AppText>
          <AppText kind="small" color="textSoft">
            {type.name}
          </AppText>
        </View>
        <Tag label={text} tone={tone} />
      </View>
      <View style={styles.line}>
        <Icon name="xrili" size={16} color="textSoft" />
        <AppText kind="small" color="textSoft">
          {formatDayAndTime(startTime)} - {formatDayAndTime(endTime)}
        </AppText>
      </View>
      <View style={styles.line}>
        {results.map(({ label, count }) => (
          <View key={label} style={styles.fill}>
            <NumberText>{count}</NumberText>
            <AppText kind="small" color="textSoft">
              {label}
            </AppText>
          </View>
        ))}
      </View>
      <View style={styles.actions}>
        {status === 'draft' && <Button size="small" kind="outline" label="编辑" labelSuffix={name} onPress={onEdit} />}
        {['ongoing', 'pending'].includes(status) && (
          <Button size="small" kind="outline" label="查看数据" labelSuffix={name} onPress={showResults} />
        )}
        {status !== 'ongoing' && (
          <Button size="small" kind="outlineDanger" label="删除" labelSuffix={name} onPress={onDelete} />
        )}
        <Button size="small" kind="outline" label="查看详情" labelSuffix={name} onPress={onOpen} />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  fill: { flex: 1 },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: space.s,
    paddingTop: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
});
