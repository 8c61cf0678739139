import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { styleAmountsInText } from '../../../components/figures/styleAmountsInText';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space, TEXT_BESIDE_IMAGE } from '../../../components/tokens';
import { NoticeAccountIcon } from '../../../domains/chat/NoticeAccountIcon';
import type { NoticeAccount } from '../../../domains/chat/noticeAccounts';
import { useTimeDependentText } from '../../../hooks/useNow';
import { formatDateLabel } from '../../../services/formats/formatDateLabel';
import type { NoticeText } from '../../../services/notices/noticeText';

interface Props {
  account: NoticeAccount;
  notice: NoticeText;
  /** Label of the row at the bottom, such as 查看详情 (see details). Without it, there is no such row. */
  actionLabel?: string;
  /** Whether a press opens another screen. If not, the card shows no press effect. */
  hasTarget: boolean;
  onPress?: () => void;
}

/** Shows a notification: the title, then its details in a grey box, and then the text. */
export function NoticeCard({ account, notice, actionLabel, hasTarget, onPress }: Props) {
  const { content, details } = notice;
  // If the title is raw JSON data, show the name of the sender instead.
  const title = notice.title.startsWith('{') ? account.name : notice.title;
  const card = (
    <Card unpadded style={styles.card}>
      <View style={styles.head}>
        <NoticeAccountIcon account={account} size={28} />
        <AppText kind="small" color="textSoft" style={styles.grows}>
          {account.name}
        </AppText>
        {actionLabel && <Icon name="xgengduo" size={20} color="textFaint" />}
      </View>
      <AppText kind="button" style={styles.title}>
        {title}
      </AppText>
      {details.length > 0 && (
        <View style={styles.details}>
          {details.map(({ key, value }, index) => (
            <View key={index} style={styles.detail}>
              <AppText color="textSoft" style={styles.key}>
                {key}：
              </AppText>
              <AppText style={TEXT_BESIDE_IMAGE}>{styleAmountsInText(value)}</AppText>
            </View>
          ))}
        </View>
      )}
      {content !== '' && (
        <AppText color="textSoft" style={styles.content}>
          {content}
        </AppText>
      )}
      {actionLabel ? (
        <View style={styles.action}>
          <AppText strong numberOfLines={1} style={styles.grows}>
            {actionLabel}
          </AppText>
          <Icon name="xyoujiantou" size={18} color="textFaint" />
        </View>
      ) : (
        <View style={styles.foot} />
      )}
    </Card>
  );
  if (!onPress) return card;
  return (
    <Touchable pressEffect={hasTarget ? 'shrink' : 'transparent'} onPress={onPress}>
      {card}
    </Touchable>
  );
}

/** Shows the time above notifications. Notifications of the same minute share one time. */
export function NoticeTime({ seconds }: { seconds: number }) {
  const label = useTimeDependentText(() => formatDateLabel(seconds));
  return (
    <AppText kind="caption" color="textFaint" center style={styles.time}>
      {label}
    </AppText>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: space.l },
  head: { height: 52, flexDirection: 'row', alignItems: 'center', gap: space.s },
  grows: { flex: 1 },
  title: { lineHeight: 28 },
  details: {
    gap: space.xs,
    marginTop: space.s,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  detail: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', columnGap: space.xs },
  key: { minWidth: 76 },
  content: { marginTop: space.s },
  action: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  foot: { height: space.l },
  time: { paddingVertical: space.xs, fontVariant: ['tabular-nums'] },
});
