/*
 * Lists who has helped with a bargain, below a heading with their number. The heading can show a
 * number before the records have come, because the count is passed in separately. Missing records
 * leave the list blank, while an empty list brings a hint to share.
 */
import { StyleSheet, View } from 'react-native';

import type { CutOneHelpRecord } from '../../../api/base/talentBargain';
import { readNumber, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { space } from '../../../components/tokens';
import { TALENT_PLACEHOLDER_COVER_URL } from '../../../config/settings';
import { useTimeDependentText } from '../../../hooks/useNow';
import { priceText } from '../../../services/campaigns/groupBuyWords';
import { formatHelpTime } from '../../../services/campaigns/helpTime';

interface Props {
  /**
   * Raw value from the order. If it can't be read as a number, the length of the list is used, and
   * "—" if that is missing too. A count of 0 is kept, because `??` skips only null and undefined.
   */
  count: unknown;
  /** Missing until they have come. */
  helps?: CutOneHelpRecord[];
}

/** Which friends have helped, and by how much. */
export const HelpRecords = ({ count, helps }: Props) => (
  <View>
    <View style={styles.head}>
      <AppText kind="title" accessibilityRole="header">
        助力记录
      </AppText>
      <AppText kind="small" color="textSoft">
        {readNumber(count) ?? helps?.length ?? '—'} 人已助力
      </AppText>
    </View>
    {helps?.length === 0 && <AppText color="textSoft">暂无助力记录，快去分享吧</AppText>}
    {helps?.map((help, index) => (
      // oxlint-disable-next-line react/no-array-index-key -- masked names repeat
      <Help key={`${help.createdAt} ${index}`} {...help} />
    ))}
  </View>
);

function Help({ helperMask, helperAvatar, createdAt, cutAmount, headWeight }: CutOneHelpRecord) {
  // Formatted through the hook rather than once, because the text depends on the current time.
  const time = useTimeDependentText(() => formatHelpTime(createdAt));
  // A record without a readable weight counts as one head, and the suffix is left out for it. A
  // weight of 3 adds " · 3人头" after the amount.
  const heads = readNumber(headWeight) ?? 1;
  // `||` rather than `??` for the avatar, so that an empty address gets the placeholder too.
  return (
    <View style={styles.help}>
      <Avatar
        uri={readText(helperAvatar) || TALENT_PLACEHOLDER_COVER_URL}
        letter={initialLetter(readText(helperMask))}
        size={40}
      />
      <View style={styles.words}>
        <AppText numberOfLines={1}>{helperMask}</AppText>
        <AppText kind="caption" color="textFaint">
          {time}
        </AppText>
      </View>
      <AppText strong color="accentText">
        <NumberText color="accentText">-¥{priceText(cutAmount)}</NumberText>
        {heads > 1 && ` · ${heads}人头`}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { minHeight: 28, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  help: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
});
