import { StyleSheet, View } from 'react-native';

import type { ConsumerAccount } from '../../api/account/profile';
import { apiService } from '../../api/ApiService';
import { readFlag, readNumber } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { TextLink } from '../../components/controls/TextLink';
import { HiddenFigures, HideButton } from '../../components/figures/HiddenFigures';
import { Money } from '../../components/figures/Money';
import { colors, space } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';

interface Props {
  account: ConsumerAccount | null;
  onOpenCentre: () => void;
}

/** What referrals have brought. Of talents the talent centre knows more than their account. */
export function EarningsPanel({ account, onOpenCentre }: Props) {
  const isTalent = readFlag(account?.is_recommender);
  const centre = useScreenData(isTalent || undefined, () => apiService.getPromoterCenterData(), { none: 'failed' });
  const figures = isTalent && centre.data;
  return (
    <HiddenFigures>
      <Card style={styles.card}>
        <View style={styles.head}>
          <AppText kind="title" style={styles.fill}>
            推广收益
          </AppText>
          <TextLink arrow label="达人中心" onPress={onOpenCentre} />
          <HideButton />
        </View>
        <View style={styles.figures}>
          <Earning
            label="昨日赚钱"
            coming={centre.coming}
            value={figures ? (readNumber(figures.yesterdayEarnings) ?? 0) : account?.yesterday_earning}
          />
          <View style={styles.line} />
          <Earning
            label="本月赚钱"
            coming={centre.coming}
            value={figures ? (readNumber(figures.monthEarnings) ?? 0) : account?.month_earning}
          />
          <View style={styles.line} />
          <Earning
            label="本年收益"
            coming={centre.coming}
            value={figures ? (readNumber(figures.totalEarnings) ?? 0) : account?.total_earning}
          />
        </View>
      </Card>
    </HiddenFigures>
  );
}

interface EarningProps {
  label: string;
  coming: boolean;
  value: number | undefined;
}

const Earning = ({ label, coming, value }: EarningProps) => (
  <View style={styles.fill}>
    <AppText kind="caption" color="textSoft">
      {label}
    </AppText>
    <Money unit="" coming={coming} value={value} />
  </View>
);

const styles = StyleSheet.create({
  card: { paddingTop: space.xs },
  head: { flexDirection: 'row', alignItems: 'center', marginRight: -space.m },
  fill: { flexGrow: 1, flexShrink: 1 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.l },
  line: { width: 1, backgroundColor: colors.line },
});
