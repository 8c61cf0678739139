/*
 * Shows the records of referrer changes in a sheet, one card for each record. The loader handles
 * waiting and failure, and the function inside it handles an empty list. A card reads top to
 * bottom: time and result, the new referral code, then the old and the new referrer with an arrow
 * between them. Texts from the server go through `readText`, and a dash stands in for an empty
 * name or code.
 */
import { StyleSheet, View } from 'react-native';

import type { ReferrerRebindRecord } from '../../../api/account/referrer';
import { apiService } from '../../../api/ApiService';
import { readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';
import { Sheet } from '../../../components/layers/Sheet';
import { Avatar } from '../../../components/lists/Avatar';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';

interface Props {
  visible: boolean;
  onClose: () => void;
}

/** History of the user's referrers. A referrer is the talent (达人) who has invited the user. */
export const ReferrerHistorySheet = (props: Props) => (
  <Sheet largeTitle title="换绑记录" {...props}>
    <RebindRecords />
  </Sheet>
);

/** A separate component, so that the records are only loaded when the sheet opens. */
function RebindRecords() {
  // Requests the first page only, so the sheet shows 20 records at most if the server respects the
  // page size.
  const records = useScreenData(() => apiService.getReferrerRebindRecords({ page: 1, pageSize: 20 }));
  return (
    <LoadableContent screenData={records} skeleton={<BlocksSkeleton heights={[236, 236]} />}>
      {(data) => {
        // `readRows` comes before the length check, because `data` or its list may be missing.
        // Both cases should end in the empty state.
        const list = readRows(data?.list);
        if (list.length === 0) return <EmptyState drawingWidth={200} title="暂无换绑记录" />;
        return list.map((record) => <RebindRecordCard key={String(record.id)} record={record} />);
      }}
    </LoadableContent>
  );
}

/**
 * The time is shortened as text, with no conversion between time zones: "2024-05-01T08:30:00.000Z"
 * becomes "2024-05-01 08:30:00". An empty time stays empty.
 */
function RebindRecordCard({ record }: { record: ReferrerRebindRecord }) {
  // Any status other than "success" is shown as failed, in the danger colour and in bold. A new
  // status from the server would therefore also appear as a failure.
  const isDone = record.status === 'success';
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <AppText kind="small" color="textFaint" style={styles.time}>
          {readText(record.created_at).replace('T', ' ').slice(0, 19)}
        </AppText>
        <AppText kind="small" strong={!isDone} color={isDone ? 'success' : 'danger'}>
          状态：{isDone ? '成功' : '失败'}
        </AppText>
      </View>
      <AppText kind="title">新推荐码：{readText(record.new_referral_code) || '-'}</AppText>
      <Referrer
        letter="旧"
        label="原推荐人"
        name={record.old_recommender_nickname}
        avatar={record.old_recommender_avatar}
      />
      <View style={styles.arrow}>
        <Icon name="outgoing" size={18} color="textFaint" />
      </View>
      <Referrer
        letter="新"
        label="新推荐人"
        name={record.new_recommender_nickname}
        avatar={record.new_recommender_avatar}
      />
    </View>
  );
}

interface ReferrerProps {
  /** Shown if there is no avatar image. */
  letter: string;
  label: string;
  name?: string;
  avatar?: string;
}

/**
 * The label stays in front of the name even if the name is missing, for example "原推荐人：-". Long
 * names are cut to one line so that the row keeps its height.
 */
const Referrer = ({ letter, label, name, avatar }: ReferrerProps) => (
  <View style={styles.person}>
    <Avatar size={AVATAR_SIZE} uri={readText(avatar)} letter={letter} />
    <AppText numberOfLines={1} style={styles.name}>
      {label}：{readText(name) || '-'}
    </AppText>
  </View>
);

/**
 * Used for the avatars and for the width of the arrow's box, which keeps them aligned. It must
 * stand above `styles`, which reads it as soon as the module loads.
 */
const AVATAR_SIZE = 36;

const styles = StyleSheet.create({
  card: {
    gap: space.xs,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.background,
  },
  head: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
  time: { fontVariant: ['tabular-nums'] },
  person: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: space.m },
  name: { flex: 1 },
  // Centres the arrow between the avatars of the old and the new referrer.
  arrow: { width: AVATAR_SIZE, alignItems: 'center', marginVertical: -space.s },
});
