/*
 * Lists a shop's facts and puts a slider check before two actions: calling the shop and viewing
 * its certificates. A single state value names the open layer; passing the check either starts the
 * call or replaces the dialog with the certificates. Values that are still missing appear as
 * skeletons while loading, and afterwards as a text that depends on whether the details arrived.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { DetailRow } from '../../components/lists/DetailRow';
import { ListRow, Section } from '../../components/lists/ListRow';
import { LoadableText } from '../../components/page/LoadableText';
import { NumberSkeleton } from '../../components/page/Skeleton';
import { space, typography } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { openLink } from '../../platform/otherApps/links';
import { TEXT_FONT } from '../../platform/view/fonts';
import { formatDecimals } from '../../services/formats/money';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import type { ShopSummary } from '../../services/shops/shop';
import { formatProfitRatioPct } from '../../services/shops/shopFormats';
import { HumanCheckDialog } from './HumanCheckDialog';
import { ShopCertificates } from './ShopCertificates';
import type { ShopPublicDetail, useShopDetail } from './useShopDetail';

interface Props {
  shop: ShopSummary;
  detail: ShopPublicDetail | undefined;
  loading: boolean;
  loadDetail: ReturnType<typeof useShopDetail>['loadNow'];
}

export function ShopInfo({ shop, detail, loading, loadDetail }: Props) {
  const navigation = useAppNavigation();
  // One value for all layers keeps two of them from being open at once. Going from
  // `certificateCheck` to `certificates` closes the dialog and opens the viewer in the same
  // update.
  const [openLayer, setOpenLayer] = useState<'callCheck' | 'certificateCheck' | 'certificates'>();
  const close = () => setOpenLayer(undefined);
  // Without details it is unknown whether the shop lacks the value, so a dash appears instead of a
  // claim such as "not filled in".
  const textIfMissing = (text: string) => (detail ? text : '—');
  // While loading, the row can be pressed before its number is known, since `call` waits for it.
  // Once loading has ended without a number, the row has no press handler.
  const canCall = Boolean(shop.phone) || loading;

  // Runs after the slider check. Closes the dialog first, so that it doesn't stay open while the
  // number loads.
  const call = async () => {
    close();
    // A known number is used at once. Otherwise the details are awaited, but only if they were
    // still loading; a result without data or an empty number ends the call silently.
    const phone = shop.phone || (loading && (await loadDetail()).data?.contact_phone);
    // Focus is checked after the wait, because the user may have moved to another screen by then,
    // and the dialler shouldn't open there.
    if (phone && navigation.isFocused()) void openLink(`tel:${phone}`);
  };
  return (
    <>
      <Section title="店铺信息">
        <DetailRow label="店铺名称" value={shop.name} />
        <View style={styles.facts}>
          <Fact label="综合评分" value={formatDecimals(shop.rating, 1)} unit=" 分" />
          <Fact label="月售订单" value={String(shop.sales ?? '')} />
          <Fact label="距离" value={formatDecimals(shop.distance, 2)} unit="km" />
          {typeof shop.offlineProfitRatio === 'number' ? (
            <Fact label="线下积分比" value={formatProfitRatioPct(shop.offlineProfitRatio)} unit="%" />
          ) : (
            <Fact label="线下积分比" isLoading={loading} unit={textIfMissing('未填写')} />
          )}
        </View>
        <DetailRow label="营业时间" value={shop.businessHours || '09:00-22:00'} />
        <DetailRow
          label="详细地址"
          loadingLines={loading ? 2 : undefined}
          value={detail?.store_address || textIfMissing('暂无')}
        />
        <ListRow
          icon="phone"
          label="电话联系"
          value={shop.phone || (loading ? <LoadableText>{undefined}</LoadableText> : textIfMissing('暂无'))}
          onPress={canCall ? () => setOpenLayer('callCheck') : undefined}
        />
        <ListRow icon="xzhanghao" label="查看店铺资质" onPress={() => setOpenLayer('certificateCheck')} />
      </Section>
      <HumanCheckDialog
        visible={openLayer === 'callCheck'}
        reason="拨打店铺电话前，请先完成滑动验证"
        onClose={close}
        onVerifySuccess={call}
      />
      <HumanCheckDialog
        visible={openLayer === 'certificateCheck'}
        reason="查看店铺资质前，请先完成滑动验证"
        onClose={close}
        onVerifySuccess={() => setOpenLayer('certificates')}
      />
      <ShopCertificates
        visible={openLayer === 'certificates'}
        certificates={detail?.store_certificates}
        onClose={close}
      />
    </>
  );
}

/**
 * `unit` can stand without a `value`: a missing points ratio passes its whole text as the unit,
 * which gives it the text font instead of the number font. `isLoading` hides both.
 */
interface FactProps {
  label: string;
  isLoading?: boolean;
  value?: string;
  unit?: string;
}

/**
 * On narrow screens, each fact starts at 45% of the row. Two take 90% and leave room for the gap,
 * while a third would need 135%, so the four facts wrap into two rows of two. `flexGrow` then
 * fills the rest of each row.
 */
function Fact({ label, isLoading, value, unit }: FactProps) {
  const { isNarrow } = useScreenSize();
  return (
    <View style={[styles.fact, isNarrow && styles.half]}>
      <AppText kind="caption" color="textFaint">
        {label}
      </AppText>
      {isLoading ? (
        <NumberSkeleton size="s" color="text" />
      ) : (
        <NumberText>
          {value}
          <Text style={styles.unit}>{unit}</Text>
        </NumberText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, paddingVertical: space.m, paddingHorizontal: space.l },
  fact: { flexGrow: 1, gap: space.xxs },
  half: { flexBasis: '45%' },
  unit: { fontFamily: TEXT_FONT, fontSize: typography.small.fontSize },
});
