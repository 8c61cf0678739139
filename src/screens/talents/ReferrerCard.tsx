/*
 * Shows the person who invited the user as a small card under a heading. The caller owns the
 * request and passes its state in, and `ReferrerContent` turns that into an error, a skeleton, the
 * referrer or a note that there is none.
 */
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

/** Shows who has invited the user to the app. */
export const ReferrerCard = ({ referrer }: { referrer: ScreenData<MyReferrer> }) => (
  <View style={styles.section}>
    <AppText kind="title" accessibilityRole="header">
      推荐我的用户
    </AppText>
    <ReferrerContent {...referrer} />
  </View>
);

function ReferrerContent({ data, failure, reload }: ScreenData<MyReferrer>) {
  // An error replaces the card just while there is no data. If a later reload fails, the referrer
  // that is already known stays visible.
  if (!data && failure) return <ErrorCard message={failure} onRetry={() => void reload()} />;
  if (!data) {
    // Uses the same card style and avatar size as the real content, so the layout hardly moves
    // when the data arrives.
    return (
      <Skeleton>
        <Card style={styles.card}>
          <SkeletonBlock width={AVATAR_SIZE} height={AVATAR_SIZE} borderRadius={AVATAR_SIZE / 2} />
          <SkeletonBlock width={120} height={16} />
        </Card>
      </Skeleton>
    );
  }
  // Having data doesn't mean having a referrer: the answer carries its own flag. Without it, the
  // avatar gets neither picture nor letter.
  const hasReferrer = readFlag(data.hasReferrer);
  const phone = readText(data.phoneMasked);
  // The fallback is also used for the avatar's letter, so a referrer without a nickname gets the
  // one for 用户.
  const name = readText(data.nickname) || '用户';
  return (
    <Card style={styles.card}>
      {hasReferrer ? (
        <Avatar uri={readText(data.avatar)} letter={initialLetter(name)} size={AVATAR_SIZE} />
      ) : (
        <Avatar size={AVATAR_SIZE} />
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

/**
 * Half of it is the radius of the skeleton, 22, which makes the block a circle like the avatar.
 */
const AVATAR_SIZE = 44;

const styles = StyleSheet.create({
  // Makes the gap below the coloured header as large as the padding beside the cards.
  section: { gap: space.s, paddingTop: space.s },
  card: { minHeight: 68, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.m },
  words: { flex: 1 },
});
