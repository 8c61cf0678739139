/*
 * Shows what the user has earned yesterday, this month and in total, in one card with a link to
 * the talent centre. Each figure is chosen separately from one of two sources: the talent centre
 * once its data is there, otherwise the account.
 */
import { StyleSheet, View } from 'react-native';

import type { ConsumerAccount } from '../../api/account/profile';
import { apiService } from '../../api/ApiService';
import { readFlag, readNumber } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { TextLink } from '../../components/controls/TextLink';
import { Amount } from '../../components/figures/Amount';
import { HideableAmounts, HideAmountsButton } from '../../components/figures/HideableAmounts';
import { colors, space } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';

/**
 * `account` may be null, and the figures are then undefined unless the talent centre supplies
 * them.
 */
interface Props {
  account: ConsumerAccount | null;
  onOpenCentre: () => void;
}

/**
 * Earnings from invited users. For talents (达人), the numbers come from the talent centre, because those in the account
 * are less complete.
 */
export function EarningsPanel({ account, onOpenCentre }: Props) {
  // A missing account counts as not being a talent, so the centre is asked only after the account
  // is known.
  const isTalent = readFlag(account?.is_recommender);
  // The key is undefined rather than false for users who aren't talents.
  const centre = useScreenData(isTalent || undefined, () => apiService.getPromoterCenterData(), {
    whenEmpty: 'failed',
  });
  // Falsy for other users, and for talents as long as the centre has given no data. The account's
  // figures are used in both cases. Once there is data, a figure missing from it becomes 0 and
  // isn't taken from the account: without `monthEarnings`, the card shows 0 even if
  // `month_earning` is 35.
  const talentFigures = isTalent && centre.data;
  return (
    <HideableAmounts>
      <Card style={styles.card}>
        <View style={styles.head}>
          <AppText kind="title" style={styles.fill}>
            推广收益
          </AppText>
          <TextLink hasArrow label="达人中心" onPress={onOpenCentre} />
          <HideAmountsButton />
        </View>
        <View style={styles.figures}>
          <Earning
            label="昨日赚钱"
            isLoading={centre.isLoading}
            value={talentFigures ? (readNumber(talentFigures.yesterdayEarnings) ?? 0) : account?.yesterday_earning}
          />
          <View style={styles.line} />
          <Earning
            label="本月赚钱"
            isLoading={centre.isLoading}
            value={talentFigures ? (readNumber(talentFigures.monthEarnings) ?? 0) : account?.month_earning}
          />
          <View style={styles.line} />
          <Earning
            label="本年收益"
            isLoading={centre.isLoading}
            value={talentFigures ? (readNumber(talentFigures.totalEarnings) ?? 0) : account?.total_earning}
          />
        </View>
      </Card>
    </HideableAmounts>
  );
}

interface EarningProps {
  label: string;
  isLoading: boolean;
  value: number | undefined;
}

/**
 * `isLoading` is passed on with the value, because a talent's value may still be the account's
 * figure while the centre loads.
 */
const Earning = ({ label, isLoading, value }: EarningProps) => (
  <View style={styles.fill}>
    <AppText kind="caption" color="textSoft">
      {label}
    </AppText>
    <Amount unit="" isLoading={isLoading} value={value} />
  </View>
);

/**
 * `fill` lets the title push the link and the button to the right, and lets the three figures
 * share the free width. `line` needs no height, because a row stretches its children by default.
 */
const styles = StyleSheet.create({
  card: { paddingTop: space.xs, paddingHorizontal: space.xl },
  head: { flexDirection: 'row', alignItems: 'center', marginRight: -space.m },
  fill: { flexGrow: 1, flexShrink: 1 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.l },
  line: { width: 1, backgroundColor: colors.line },
});
