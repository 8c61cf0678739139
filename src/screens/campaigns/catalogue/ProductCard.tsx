/*
 * Draws one product of a campaign catalogue as a card: a pressable upper part with images, badge,
 * title, price and progress, and a foot with a single button. The card keeps no state. It looks up
 * the product in `activeOrders`, and that one result picks both the progress text and the button:
 * an entry gives its hint, a bar and the button to view the progress, while no entry gives the
 * button to start an order. Presses go back to the parent through the callbacks.
 */
import { StyleSheet, View } from 'react-native';

import type { TalentProduct } from '../../../api/base/talentCampaigns';
import type { Id } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { DrProductImageCarousel } from '../../../components/figures/DrProductImageCarousel';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { colors, radius, space } from '../../../components/tokens';
import { TALENT_PLACEHOLDER_COVER_URL } from '../../../config/settings';
import type { TalentCatalogActiveEntry } from '../../../services/campaigns/activeOrders';
import { CUT_ONE_WEIGHTED_HEAD_POLICY_APP_SHORT } from '../../../services/campaigns/cutOneOrder';
import { formatProductPrice, getCoverImageUrls, getTargetHelpHeads } from '../../../services/campaigns/products';
import { CampaignButton } from '../CampaignButton';
import type { Campaign } from '../campaigns';
import { PriceLine } from './PriceLine';

/**
 * Everything here is independent of the single product, so a list can pass the same values to each
 * of its cards.
 */
export interface ProductCardActions {
  campaign: Campaign;
  /** The user's running orders, by product id. Undefined until they have loaded. */
  activeOrders?: Map<Id, TalentCatalogActiveEntry>;
  /** Whether an order for this product is being created. */
  isStarting: (product: TalentProduct) => boolean;
  /**
   * The start button is also shown while `activeOrders` is undefined, so a call doesn't prove that
   * the user has no running order for this product.
   */
  onSelectProduct: (product: TalentProduct) => void;
  /**
   * Called for a press on the upper part of the card, whether or not an order is running.
   */
  onOpenDetail: (product: TalentProduct) => void;
  /**
   * Gets the entry instead of the product, because the order's page is opened by the order's id.
   */
  onViewActiveProgress: (entry: TalentCatalogActiveEntry) => void;
}

interface Props extends ProductCardActions {
  product: TalentProduct;
  /**
   * Used for the image carousel only, as is `coverHeight`. The card sets no width of its own, so
   * the parent's layout must give it the same width, or the images won't fit the card.
   */
  width: number;
  coverHeight: number;
}

export function ProductCard({ campaign, product, width, coverHeight, activeOrders, isStarting, ...actions }: Props) {
  const { variant, accent, idleHint } = campaign;
  // Undefined can mean two things: the orders haven't loaded, or this product has no running
  // order. The text below tells them apart by checking `activeOrders` too. For example, if the map
  // holds only product 501, its card shows the progress and card 502 shows the idle hint. Without
  // a map, neither card shows a hint.
  const entry = activeOrders?.get(product.id);
  // The foot is placed beside the large touch area, not inside it, so that a press on the button
  // doesn't also count as a press that opens the product's page. A group buy without a
  // `group_count` shows a dash in the badge.
  return (
    <View style={[styles.card, variant === 'groupBuy' && styles.hiddenCorner]}>
      <Touchable onPress={() => actions.onOpenDetail(product)}>
        {/* Screen readers skip the images, because the text below already describes the product. */}
        <View aria-hidden>
          <DrProductImageCarousel
            uris={getCoverImageUrls(product)}
            width={width}
            height={coverHeight}
            fallbackUri={TALENT_PLACEHOLDER_COVER_URL}
          />
        </View>
        <View style={[styles.badge, { backgroundColor: colors[accent] }]}>
          <AppText kind="small" strong color="onGold">
            {variant === 'groupBuy' ? (
              <>
                <NumberText size="xs" color="onGold">
                  {product.group_count ?? '—'}
                </NumberText>
                人团
              </>
            ) : (
              '砍一刀'
            )}
          </AppText>
        </View>
        <View style={styles.words}>
          <AppText strong numberOfLines={2} style={styles.title}>
            {product.title}
          </AppText>
          <PriceLine text={formatProductPrice(variant, product)} />
          {variant === 'cutOne' && (
            <>
              <AppText kind="caption" strong numberOfLines={1}>
                {getTargetHelpHeads(product)}人砍单必成功
              </AppText>
              <AppText kind="caption" color="textFaint" numberOfLines={3}>
                {CUT_ONE_WEIGHTED_HEAD_POLICY_APP_SHORT}
              </AppText>
            </>
          )}
          {entry ? (
            <>
              <AppText kind="caption" strong>
                {entry.progressHint}
              </AppText>
              <ProgressBar thin label={entry.progressHint} percent={entry.progressPct} />
            </>
          ) : (
            activeOrders && (
              <AppText kind="caption" color="textFaint">
                {idleHint}
              </AppText>
            )
          )}
        </View>
      </Touchable>
      <View style={styles.foot}>
        {entry ? (
          <CampaignButton
            color="running"
            label="查看进度"
            labelSuffix={product.title}
            onPress={() => actions.onViewActiveProgress(entry)}
          />
        ) : (
          <CampaignButton
            color={accent}
            label="立即发起"
            labelSuffix={product.title}
            busy={isStarting(product)}
            onPress={() => actions.onSelectProduct(product)}
          />
        )}
      </View>
    </View>
  );
}

/**
 * The card's `overflow: 'hidden'` clips the images and the badge to its rounded corners. The badge
 * is positioned absolutely, so it lies over the images and takes no space in the layout.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden', borderRadius: radius.m, backgroundColor: colors.card },
  // The badge in this corner has the colour of the page. If the corner were rounded, browsers would draw a pale arc
  // along its edge.
  hiddenCorner: { borderTopLeftRadius: 0 },
  badge: {
    position: 'absolute',
    top: 0,
    left: 0,
    height: 28,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderBottomRightRadius: radius.m,
  },
  words: { gap: space.xs, paddingTop: space.s, paddingHorizontal: space.m },
  title: { lineHeight: 20 },
  foot: { padding: space.m, paddingTop: space.s },
});
