/*
 * Shows one product and lets the user start a campaign for it. The product comes with the
 * navigation params and isn't requested again here; just the user's running orders are looked up.
 * If one of them is for this product, the main button leads to its progress instead of starting
 * another. The chosen spec lives in the page and is read when the user presses start.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { TalentProduct } from '../../../api/base/talentCampaigns';
import { AppText } from '../../../components/base/AppText';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { CUT_ONE_WEIGHTED_HEAD_POLICY_APP } from '../../../services/campaigns/cutOneOrder';
import {
  formatProductPrice,
  getCoverImageUrls,
  getProductSpecs,
  getTargetHelpHeads,
  isSoldOut,
  talentProductFromApi,
  type CampaignVariant,
} from '../../../services/campaigns/products';
import { useParams } from '../../../services/navigation/useParams';
import { CampaignButton } from '../CampaignButton';
import { CampaignLayout } from '../CampaignLayout';
import { CAMPAIGNS } from '../campaigns';
import { ProductDescription } from '../ProductDescription';
import { useCampaignShare } from '../sharing/useCampaignShare';
import { PriceLine } from './PriceLine';
import { SpecList } from './SpecList';
import { useActiveOrders } from './useActiveOrders';
import { useStartOrder } from './useStartOrder';

/** Shows a product for which the user can start a campaign. */
export function DrTalentProductDetail() {
  const { variant, product } = useParams('DrTalentProductDetail');
  // The variant is checked at run time because `ProductPage` uses it as a key into `CAMPAIGNS`.
  // The `key` joins variant and product id, as in "cutOne 12", so another product gets a fresh
  // page and doesn't inherit the spec chosen for the last one.
  if ((variant === 'groupBuy' || variant === 'cutOne') && product)
    return <ProductPage key={`${variant} ${product.id}`} variant={variant} product={talentProductFromApi(product)} />;
  // There is no retry here, since the product can come only from the params.
  return (
    <Screen scroll={false} header={<ScreenHeader title="商品详情" />}>
      <EmptyState drawing="puzzled" title="商品信息缺失" />
    </Screen>
  );
}

function ProductPage({ variant, product }: { variant: CampaignVariant; product: TalentProduct }) {
  const campaign = CAMPAIGNS[variant];
  const specs = getProductSpecs(product);
  // Preselects the first spec that isn't sold out: if the first of three is sold out and the
  // second isn't, this is 1. `findIndex` gives -1 if all are sold out or there are none, and
  // `Math.max` turns that into 0. The function runs on the first render only, so later renders
  // keep the user's choice.
  const [chosen, setChosen] = useState(() =>
    Math.max(
      0,
      specs.findIndex((spec) => !isSoldOut(spec)),
    ),
  );
  const { activeOrders, viewProgress } = useActiveOrders(variant);
  // Undefined both while the orders are loading and when none is for this product. The start
  // button may therefore show first and then give way to the progress button.
  const entry = activeOrders?.get(product.id);
  const { isStarting, start } = useStartOrder(variant, 'replace');
  const { isPreparing, presentDrTalentShareChooser, sheet } = useCampaignShare();
  // One text for the page and the invitation, so that a friend reads the same price as the user.
  const priceLine = formatProductPrice(variant, product, true);
  const isBargain = variant === 'cutOne';

  // The link carries just the variant and the product id, so the receiving page has to find the
  // product by these. If the title is empty, the card is named after the kind of campaign.
  const handleShareProduct = () => {
    const label = isBargain ? '砍一刀好物' : '拼团好物';
    void presentDrTalentShareChooser({
      miniPagePath: 'packageActivity/pages/dr-talent-product-detail/index',
      queryParams: { variant, productId: String(product.id) },
      headline: `【${label}】${product.title}`,
      detailLines: [priceLine],
      wechatCardTitle: product.title || label,
      wechatCardDesc: priceLine,
      actionTitle: isBargain ? '砍一刀邀请' : '拼单邀请',
    });
  };

  // A running order replaces the start button and adds its progress. The specs are listed from two
  // upwards; with fewer, `chosen` stays 0, which matches what the catalogue sends for such
  // products. The number of helpers needed is shown for bargains alone.
  return (
    <>
      <CampaignLayout
        title="商品详情"
        images={getCoverImageUrls(product)}
        isSharing={isPreparing}
        onShare={handleShareProduct}
        footer={
          entry ? (
            <CampaignButton large color="running" label="查看进度" onPress={() => viewProgress(entry)} />
          ) : (
            <CampaignButton
              large
              color={campaign.accent}
              label={isBargain ? '发起砍一刀' : '发起拼团'}
              busy={isStarting(product)}
              onPress={() => void start(product, chosen)}
            />
          )
        }
      >
        <View style={styles.part}>
          <AppText kind="heading" accessibilityRole="header">
            {product.title}
          </AppText>
          <PriceLine large text={priceLine} />
        </View>
        {isBargain && (
          <View style={styles.part}>
            <AppText strong>{getTargetHelpHeads(product)}人砍单必成功</AppText>
            <AppText kind="caption" color="textFaint">
              {CUT_ONE_WEIGHTED_HEAD_POLICY_APP}
            </AppText>
          </View>
        )}
        {entry && (
          <View style={styles.part}>
            <AppText strong>{entry.progressHint}</AppText>
            <ProgressBar label={entry.progressHint} percent={entry.progressPct} />
          </View>
        )}
        {product.description && <AppText>{product.description}</AppText>}
        {specs.length > 1 && (
          <View style={styles.part}>
            <AppText kind="title" accessibilityRole="header">
              选择规格
            </AppText>
            <SpecList variant={variant} specs={specs} selectedIndex={chosen} onChoose={setChosen} />
          </View>
        )}
        <ProductDescription html={product.detail_content} emptyText="暂无更多图文详情，如有疑问请联系客服或运营。" />
      </CampaignLayout>
      {sheet}
    </>
  );
}

const styles = StyleSheet.create({ part: { gap: space.s } });
