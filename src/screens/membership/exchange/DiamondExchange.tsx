import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DiamondProductDetail } from '../../../api/account/rewards';
import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { DrProductImageCarousel } from '../../../components/figures/DrProductImageCarousel';
import { BulletList } from '../../../components/lists/BulletList';
import { LoadedContent } from '../../../components/page/LoadedContent';
import { EmptyState, ErrorCard } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { Skeleton, SkeletonBlock } from '../../../components/page/Skeleton';
import { hasContent } from '../../../components/richText/htmlToText';
import { ProductDetailRichText } from '../../../components/richText/ProductDetailRichText';
import { colors, radius, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useReportEarlierResults } from '../../../hooks/useReportEarlierResults';
import { useScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlert, showAlertAndWait, showConfirm } from '../../../platform/alerts/dialogs';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { grouped } from '../grouped';
import { useDiamonds } from '../useDiamonds';
import { DeliveryAddress } from './DeliveryAddress';
import { placeExchange, tellEarlierExchanges } from './placeExchange';
import { PriceCard, Warning } from './PriceCard';
import { SpecRows } from './SpecRows';
import { isSoldOut, specsOf, specSuffix, termsOf, type Terms } from './terms';
import { useDeliveryAddress } from './useDeliveryAddress';

/** One good that is to be had for diamonds. */
export function DiamondExchange() {
  const uuid = readText(useParams('DiamondExchange').productUuid);
  const good = useScreenData(uuid || undefined, apiService.getDiamondProduct, { whenEmpty: null });
  useReportEarlierResults(tellEarlierExchanges);
  return (
    <Screen background="card" scroll={false} header={<ScreenHeader transparent title="钻石兑换" />}>
      {uuid ? (
        <LoadedContent screenData={good} skeleton={<PalePictures />}>
          {(product) => (product ? <Exchange key={uuid} good={product} reload={good.reload} /> : <NoGood />)}
        </LoadedContent>
      ) : (
        <NoGood />
      )}
    </Screen>
  );
}

const NoGood = () => <EmptyState title="商品信息不存在" />;

const PalePictures = () => (
  <Skeleton>
    <SkeletonBlock onPage width="100%" height={useScreenSize().phoneWidth} borderRadius={0} />
  </Skeleton>
);

function Exchange({ good, reload }: { good: DiamondProductDetail; reload: () => Promise<void> }) {
  const navigation = useAppNavigation();
  const { width, phoneWidth } = useScreenSize();
  const diamonds = useDiamonds();
  const [specIndex, setSpecIndex] = useState(0);
  const isSent = good.need_shipping_address === true;
  const delivery = useDeliveryAddress(isSent);
  const { busy, run } = useOneAtATime();

  const specs = specsOf(good);
  const index = specs[specIndex] ? specIndex : 0;
  const terms = termsOf(good, index, diamonds.balance);
  const { obstacle, after } = terms;
  /** Another size may be had: that is said where they are chosen. */
  const isGone = specs.length > 1 && isSoldOut(specs[index]!);

  const handleExchange = () =>
    run(async (origin) => {
      if (after === null) return;
      const { address } = delivery;
      if (isSent && !address) return presentAlert('请选择收货地址', '实物商品兑换前，请先选择收货地址');
      const what = `"${good.name}"${specSuffix(good, index)}`;
      const question = `确定要用 ${grouped(terms.price)} 钻石兑换${what}吗？`;
      if (!(await showConfirm(origin, '确认兑换', question, { yes: '确认兑换', no: '取消' }))) return;

      const exchange = {
        productUuid: good.uuid,
        specIndex: index,
        price: terms.price,
        addressId: isSent ? address?.id : undefined,
        called: `兑换${what}`,
        after,
      };
      await placeExchange(
        exchange,
        async (result, origin, balance) => {
          void reload();
          if (result.outcome === 'unknown') {
            const openOrders = () => navigation.navigate('MemberOrderRecords');
            return showAlert(origin, '提示', result.message, [
              { text: '知道了' },
              { text: '查看兑换记录', onPress: openOrders },
            ]);
          }
          if (showUnlessDone(result, origin, '兑换失败')) return undefined;
          await showAlertAndWait(origin, '兑换成功', `您已成功兑换${what}，剩余钻石：${grouped(balance)}`, [
            { text: '确定' },
          ]);
          return navigation.goBack();
        },
        origin,
      );
    });

  return (
    <Screen
      unpadded
      background="card"
      footer={
        <Button
          icon="xzuanshi"
          kind={obstacle ? 'ink' : 'primary'}
          label={obstacle?.button ?? '立即兑换'}
          busy={busy}
          disabled={Boolean(obstacle) || after === null || delivery.loading}
          onPress={() => void handleExchange()}
        />
      }
    >
      <DrProductImageCarousel
        uris={good.cover_images}
        width={width}
        height={phoneWidth}
        fallbackUri={good.image_url}
        overlap={OVERLAP}
      />
      <View style={styles.sheet}>
        <View>
          <AppText kind="heading">{good.name}</AppText>
          {readText(good.description) !== '' && <AppText color="textSoft">{good.description}</AppText>}
        </View>
        {specs.length > 1 && (
          <View>
            <SpecRows specs={specs} chosen={index} onChoose={setSpecIndex} />
            {obstacle && isGone && <Warning text={obstacle.warning} />}
          </View>
        )}
        <PriceCard
          terms={terms}
          formerPrice={specs[index]!.original_price}
          balance={diamonds.balance}
          warning={isGone ? undefined : obstacle?.warning}
        />
        {diamonds.balance === null && diamonds.failure && (
          <ErrorCard message={diamonds.failure} onRetry={() => void diamonds.reload()} />
        )}
        {isSent && <DeliveryAddress of={delivery} />}
        <BulletList title="兑换说明" lines={notesOn(terms, isSent)} />
        {hasContent(good.detail_content) && (
          <View style={styles.details}>
            <AppText kind="title" accessibilityRole="header">
              商品详情
            </AppText>
            <ProductDetailRichText surface="plain" html={good.detail_content} contentWidth={width - 2 * space.l} />
          </View>
        )}
      </View>
    </Screen>
  );
}

const notesOn = ({ limit, used, remaining }: Terms, isSent: boolean): string[] => [
  ...(limit > 0 ? [`每人限兑 ${limit} 次（已兑 ${used} 次，剩余 ${remaining} 次）`] : []),
  '兑换成功后，商品将自动发放到您的账户',
  ...(isSent ? ['当前商品为实物，兑换前请先选择收货地址'] : []),
  '优惠券类商品请在"我的优惠券"中查看',
  '兑换后不支持退款，请谨慎兑换',
];

/** The words lie over the picture's lower edge. */
const OVERLAP = 20;

const styles = StyleSheet.create({
  sheet: {
    gap: space.xl,
    marginTop: -OVERLAP,
    padding: space.l,
    paddingTop: space.xl,
    borderTopLeftRadius: radius.l,
    borderTopRightRadius: radius.l,
    backgroundColor: colors.card,
  },
  details: { gap: space.s },
});
