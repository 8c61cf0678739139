import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { styleAmountsInText } from '../../../components/figures/styleAmountsInText';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space, TEXT_BESIDE_IMAGE } from '../../../components/tokens';
import type { NoticeAccount } from '../../../domains/chat/noticeAccounts';
import { NoticeSign } from '../../../domains/chat/NoticeSign';
import { useTimeDependentText } from '../../../hooks/useNow';
import { formatDateLabel } from '../../../services/formats/formatDateLabel';
import type { NoticeText } from '../../../services/notices/noticeText';

interface Props {
  from: NoticeAccount;
  notice: NoticeText;
  /** The row at its foot, for notices that say what to do. */
  action?: string;
  /** It leads somewhere, and answers the finger. */
  leads: boolean;
  onPress?: () => void;
}

/** What the platform has to tell: the headline first, the facts in one quiet block, and the way on. */
export function NoticeCard({ from, notice, action, leads, onPress }: Props) {
  const { content, details } = notice;
  // A record without a headline is no reading for people.
  const title = notice.title.startsWith('{') ? from.name : notice.title;
  const card = (
    <Card unpadded style={styles.card}>
      <View style={styles.head}>
        <NoticeSign of={from} size={28} />
        <AppText kind="small" color="textSoft" style={styles.grows}>
          {from.name}
        </AppText>
        {action && <Icon name="xgengduo" size={20} color="textFaint" />}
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
      {action ? (
        <View style={styles.action}>
          <AppText strong numberOfLines={1} style={styles.grows}>
            {action}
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
    <Touchable pressEffect={leads ? 'shrink' : 'transparent'} onPress={onPress}>
      {card}
    </Touchable>
  );
}

/** Over the notices of one minute. */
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
