/*
 * Loads one product by the uuid in the route, then lets the user pick a variant and pay for it
 * with diamonds. The outer component handles loading and unknown products; the inner one combines
 * the product, the chosen variant, the balance and the address into terms on each render. Those
 * terms decide the button, the warnings and the notes, so they can't disagree with each other. An
 * exchange runs in a fixed order: check the address, ask for confirmation, send the request, then
 * handle its result.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DiamondProductDetail } from '../../../api/account/rewards';
import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { DrProductImageCarousel } from '../../../components/figures/DrProductImageCarousel';
import { BulletList } from '../../../components/lists/BulletList';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState, ErrorCard } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { Skeleton, SkeletonBlock } from '../../../components/page/Skeleton';
import { hasHtmlContent } from '../../../components/richText/htmlToText';
import { ProductDetailRichText } from '../../../components/richText/ProductDetailRichText';
import { colors, radius, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useReportEarlierResults } from '../../../hooks/useReportEarlierResults';
import { useScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlert, showAlertAndWait, showConfirm } from '../../../platform/alerts/dialogs';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { formatCount } from '../formatCount';
import { useDiamondBalance } from '../useDiamondBalance';
import { DeliveryAddress } from './DeliveryAddress';
import { exchangeDiamonds, showEarlierExchangeResults } from './exchangeDiamonds';
import { formatSpecSuffix, getExchangeTerms, getSpecs, isSoldOut, type ExchangeTerms } from './exchangeTerms';
import { PriceCard, Warning } from './PriceCard';
import { SpecRows } from './SpecRows';
import { useDeliveryAddress } from './useDeliveryAddress';

/** Shows a product that the user can get for diamonds (loyalty points). */
export function DiamondExchange() {
  const uuid = readText(useParams('DiamondExchange').productUuid);
  // Without a uuid the key is undefined, and the screen shows that the product doesn't exist. With
  // whenEmpty set to null, an empty answer reaches the content as null and ends in the same
  // message.
  const productData = useScreenData(uuid || undefined, apiService.getDiamondProduct, { whenEmpty: null });
  useReportEarlierResults(showEarlierExchangeResults);
  // The uuid as key gives each product a fresh Exchange, so the chosen variant of one product
  // can't carry over to another. This Screen doesn't scroll, because Exchange brings its own
  // Screen with the content and the footer.
  return (
    <Screen background="card" scroll={false} header={<ScreenHeader transparent title="钻石兑换" />}>
      {uuid ? (
        <LoadableContent screenData={productData} skeleton={<ImageSkeleton />}>
          {(product) =>
            product ? <Exchange key={uuid} product={product} reload={productData.reload} /> : <ProductNotFound />
          }
        </LoadableContent>
      ) : (
        <ProductNotFound />
      )}
    </Screen>
  );
}

const ProductNotFound = () => <EmptyState title="商品信息不存在" />;

/**
 * As high as the phone width, like the carousel that replaces it, so the layout doesn't jump when
 * the images arrive.
 */
const ImageSkeleton = () => (
  <Skeleton>
    <SkeletonBlock onPage width="100%" height={useScreenSize().phoneWidth} borderRadius={0} />
  </Skeleton>
);

function Exchange({ product, reload }: { product: DiamondProductDetail; reload: () => Promise<void> }) {
  const navigation = useAppNavigation();
  const { width, phoneWidth } = useScreenSize();
  const diamonds = useDiamondBalance();
  // The raw choice of the user. Read index below instead, because this number may no longer fit
  // the variants after a reload.
  const [specIndex, setSpecIndex] = useState(0);
  // Only an explicit true asks for an address; a missing or null field means that nothing is
  // shipped.
  const needsShipping = product.need_shipping_address === true;
  const delivery = useDeliveryAddress(needsShipping);
  const { busy, run } = useOneAtATime();

  const specs = getSpecs(product);
  // Falls back to the first variant if the chosen one is gone. With choice 2 and only two variants
  // left after a reload, specs[2] is undefined and index becomes 0.
  const index = specs[specIndex] ? specIndex : 0;
  // Calculated anew on each render, so a new balance, product or variant takes effect at once.
  const terms = getExchangeTerms(product, index, diamonds.balance);
  const { obstacle, balanceAfter } = terms;
  /** If only this variant is sold out, show the warning next to the variants, because another one may be available. */
  const isSpecSoldOut = specs.length > 1 && isSoldOut(specs[index]!);

  // Runs through useOneAtATime, which also supplies the busy state of the button.
  const handleExchange = () =>
    run(async (origin) => {
      // Null means that the balance left over can't be stated. The button is disabled then as
      // well; this check also narrows the type to a number for the code below.
      if (balanceAfter === null) return;
      const { address } = delivery;
      // Comes before the question, so nobody confirms an exchange that can't be sent yet.
      if (needsShipping && !address) return presentAlert('请选择收货地址', '实物商品兑换前，请先选择收货地址');
      // Reused in the question, the action name and the success message, so all of them name the
      // same product and variant.
      const what = `"${product.name}"${formatSpecSuffix(product, index)}`;
      const question = `确定要用 ${formatCount(terms.price)} 钻石兑换${what}吗？`;
      // Nothing has been sent up to here, so cancelling needs no cleanup.
      if (!(await showConfirm(origin, '确认兑换', question, { yes: '确认兑换', no: '取消' }))) return;

      // Fixes the price and variant that the user has just confirmed. The address id is passed
      // only for shipped products.
      const exchange = {
        productUuid: product.uuid,
        specIndex: index,
        price: terms.price,
        addressId: needsShipping ? address?.id : undefined,
        actionName: `兑换${what}`,
        balanceAfter,
      };
      await exchangeDiamonds(
        exchange,
        async (result, origin, balance) => {
          // Not awaited, so the message appears without delay. It runs for every outcome, because
          // stock and limits may have changed even if the exchange failed.
          void reload();
          // Handled before the other outcomes: the request may have gone through, so the user is
          // offered the exchange records instead of being told that it failed.
          if (result.outcome === 'unknown') {
            const openOrders = () => navigation.navigate('MemberOrderRecords');
            return showAlert(origin, '提示', result.message, [
              { text: '知道了' },
              { text: '查看兑换记录', onPress: openOrders },
            ]);
          }
          // If the reason was shown, the screen stays open and the user can try again or pick
          // another variant.
          if (showReasonIfNotDone(result, origin, '兑换失败')) return undefined;
          // Waits until the message is closed; going back earlier would take away the screen
          // beneath it.
          await showAlertAndWait(origin, '兑换成功', `您已成功兑换${what}，剩余钻石：${formatCount(balance)}`, [
            { text: '确定' },
          ]);
          return navigation.goBack();
        },
        origin,
      );
    });

  // The obstacle's warning appears in one place only: beside the variants if just the chosen one
  // is sold out, otherwise in the price card. The button takes its label from the obstacle and
  // stays disabled while the balance or the address is still unknown. Reading specs[index] without
  // a check relies on getSpecs returning at least one entry.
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
          disabled={Boolean(obstacle) || balanceAfter === null || delivery.loading}
          onPress={() => void handleExchange()}
        />
      }
    >
      <DrProductImageCarousel
        uris={product.cover_images}
        width={width}
        height={phoneWidth}
        fallbackUri={product.image_url}
        overlap={OVERLAP}
      />
      <View style={styles.sheet}>
        <View>
          <AppText kind="heading">{product.name}</AppText>
          {readText(product.description) !== '' && <AppText color="textSoft">{product.description}</AppText>}
        </View>
        {specs.length > 1 && (
          <View>
            <SpecRows specs={specs} selectedIndex={index} onSelect={setSpecIndex} />
            {obstacle && isSpecSoldOut && <Warning text={obstacle.warning} />}
          </View>
        )}
        <PriceCard
          terms={terms}
          formerPrice={specs[index]!.original_price}
          balance={diamonds.balance}
          warning={isSpecSoldOut ? undefined : obstacle?.warning}
        />
        {diamonds.balance === null && diamonds.failure && (
          <ErrorCard message={diamonds.failure} onRetry={() => void diamonds.reload()} />
        )}
        {needsShipping && <DeliveryAddress delivery={delivery} />}
        <BulletList title="兑换说明" lines={getNotes(terms, needsShipping)} />
        {hasHtmlContent(product.detail_content) && (
          <View style={styles.details}>
            <AppText kind="title" accessibilityRole="header">
              商品详情
            </AppText>
            <ProductDetailRichText surface="plain" html={product.detail_content} contentWidth={width - 2 * space.l} />
          </View>
        )}
      </View>
    </Screen>
  );
}

/**
 * The limit is mentioned only if it is above 0. For example, a limit of 3 with 1 used and 2
 * remaining gives "每人限兑 3 次（已兑 1 次，剩余 2 次）" as the first line.
 */
const getNotes = ({ limit, used, remaining }: ExchangeTerms, isSent: boolean): string[] => [
  ...(limit > 0 ? [`每人限兑 ${limit} 次（已兑 ${used} 次，剩余 ${remaining} 次）`] : []),
  '兑换成功后，商品将自动发放到您的账户',
  ...(isSent ? ['当前商品为实物，兑换前请先选择收货地址'] : []),
  '优惠券类商品请在"我的优惠券"中查看',
  '兑换后不支持退款，请谨慎兑换',
];

/** The rounded top of the content covers this much of the images. */
const OVERLAP = 20;

/**
 * The sheet moves up by the same OVERLAP that the carousel receives. Change only the constant, so
 * that both stay in step.
 */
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
