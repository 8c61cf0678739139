import { StyleSheet, View } from 'react-native';

import type { MyReferrer } from '../../api/account/referrer';
import { readFlag, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Avatar, initialLetter } from '../../components/lists/Avatar';
import { ErrorCard } from '../../components/page/PageState';
import { Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import type { ScreenData } from '../../hooks/useScreenData';

/** By whom the user came to Lumora. */
export const ReferrerCard = ({ referrer }: { referrer: ScreenData<MyReferrer> }) => (
  <View style={styles.section}>
    <AppText kind="title" accessibilityRole="header">
      推荐我的用户
    </AppText>
    <Content {...referrer} />
  </View>
);

function Content({ data, failure, reload }: ScreenData<MyReferrer>) {
  if (!data && failure) return <ErrorCard message={failure} onRetry={() => void reload()} />;
  if (!data) {
    return (
      <Skeleton>
        <Card style={styles.card}>
          <SkeletonBlock width={SIZE} height={SIZE} borderRadius={SIZE / 2} />
          <SkeletonBlock width={120} height={16} />
        </Card>
      </Skeleton>
    );
  }
  const hasReferrer = readFlag(data.hasReferrer);
  const phone = readText(data.phoneMasked);
  const name = readText(data.nickname) || '用户';
  return (
    <Card style={styles.card}>
      {hasReferrer ? (
        <Avatar uri={readText(data.avatar)} letter={initialLetter(name)} size={SIZE} />
      ) : (
        <Avatar size={SIZE} />
      )}
      {hasReferrer ? (
        <View style={styles.words}>
          <AppText strong numberOfLines={1}>
            {name}
          </AppText>
          {phone !== '' && (
            <AppText kind="small" color="textSoft">
              手机号：{phone}
            </AppText>
          )}
        </View>
      ) : (
        <AppText color="textSoft">暂无推荐人</AppText>
      )}
    </Card>
  );
}

const SIZE = 44;

const styles = StyleSheet.create({
  // As far below a coloured head as the cards are from the page's edge.
  section: { gap: space.s, paddingTop: space.s },
  card: { minHeight: 68, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.m },
  words: { flex: 1 },
});
