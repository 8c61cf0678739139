/*
 * Renders the help records of a bargain under a heading with the number of helpers. That number
 * comes from the order if possible, so it can be shown before the records arrive. Each record is a
 * component of its own, because its time text uses a hook and the number of records varies.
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
import { formatHelpTime } from '../../../services/campaigns/formatHelpTime';
import { formatCampaignPrice } from '../../../services/campaigns/groupBuyTexts';

interface Props {
  /**
   * Comes unchecked from the order and is read as a number. If that fails, the number of loaded
   * records is used, and a dash before they have loaded. A count of 3 without records shows 3; no
   * count but two records shows 2.
   */
  count: unknown;
  /** Undefined until the records have loaded. */
  helpRecords?: CutOneHelpRecord[];
}

/** Lists the friends who have helped, and by how much each has lowered the price. */
export const BargainHelpers = ({ count, helpRecords }: Props) => (
  <View>
    <View style={styles.head}>
      <AppText kind="title" accessibilityRole="header">
        助力记录
      </AppText>
      <AppText kind="small" color="textSoft">
        {readNumber(count) ?? helpRecords?.length ?? '—'} 人已助力
      </AppText>
    </View>
    {helpRecords?.length === 0 && <AppText color="textSoft">暂无助力记录，快去分享吧</AppText>}
    {helpRecords?.map((help, index) => (
      // oxlint-disable-next-line react/no-array-index-key -- several friends can have the same masked name
      <HelpRecord key={`${help.createdAt} ${index}`} {...help} />
    ))}
  </View>
);

/**
 * An avatar address that is missing or empty is replaced by the placeholder picture, because ||
 * skips both.
 */
function HelpRecord({ helperMask, helperAvatar, createdAt, cutAmount, headWeight }: CutOneHelpRecord) {
  // The hook gets a function and not a finished text, so the wording can be worked out again as
  // time passes.
  const time = useTimeDependentText(() => formatHelpTime(createdAt));
  // A record without a weight counts as one head. The weight is shown only above 1: a weight of 3
  // adds "3人头", while 1 shows just the amount.
  const heads = readNumber(headWeight) ?? 1;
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
        <NumberText color="accentText">-¥{formatCampaignPrice(cutAmount)}</NumberText>
        {heads > 1 && ` · ${heads}人头`}
      </AppText>
    </View>
  );
}

/**
 * The words take up the space between the avatar and the amount, so a long name is cut off and
 * doesn't push the amount out of the row.
 */
const styles = StyleSheet.create({
  head: { minHeight: 28, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  help: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
});
