/*
 * Stacks a shop's name and key figures on a photo, using nothing but its props. The photo, the
 * veil and the gradient are positioned absolutely and take no space in the layout, so only the
 * button bar and the text block share the height. Later children are drawn over earlier ones, so
 * the photo has to come first and the texts after the layers that tint it. The image comes
 * separately from the shop, because ShopDetail may pass another cover in preview mode.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Gradient } from '../../components/base/Gradient';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { LightStatusBar } from '../../components/page/LightStatusBar';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, space } from '../../components/tokens';
import type { StorefrontShop } from './storefrontShop';

/** The shop's photo, with the name and the rating on top of it. */
export const StorefrontHeader = ({ shop, imageUrl }: { shop: StorefrontShop; imageUrl: string }) => (
  <View style={styles.head}>
    <LightStatusBar />
    <Picture uri={imageUrl} placeholder="xdianpu" style={StyleSheet.absoluteFill} />
    <View style={[StyleSheet.absoluteFill, styles.veil]} />
    <Gradient name="photoFoot" style={styles.foot} />
    <ScreenHeader
      transparent
      color="onAccent"
      fallbackRoute="MainTabs"
      right={
        <>
          <IconButton name="xa-fenxiangweifenxiang" color="onAccent" label="分享" />
          <IconButton name="xgengduo" color="onAccent" label="更多" />
        </>
      }
    />
    <View style={styles.words}>
      <View style={styles.line}>
        <AppText kind="display" color="onAccent" numberOfLines={1} accessibilityRole="header" style={styles.name}>
          {shop.name}
        </AppText>
        {shop.isGold && (
          <View style={styles.gold}>
            <AppText kind="caption" strong color="onGold">
              金牌
            </AppText>
          </View>
        )}
      </View>
      <View style={[styles.line, styles.facts]}>
        <View style={styles.rating}>
          <Icon filled name="xpingfenshoucang-" size={16} color="star" />
          <NumberText size="xs" color="onAccent">
            {shop.rating}
          </NumberText>
        </View>
        <AppText kind="small" color="onAccent">
          距离 {shop.distance}km
        </AppText>
        <AppText kind="small" color="onAccent">
          月售 {shop.sales}
        </AppText>
      </View>
    </View>
  </View>
);

/**
 * With the fixed height of 200, space-between pushes the button bar to the top and the texts to
 * the bottom, where the gradient covers the lower 120. The name can shrink, so a long one is cut
 * and the gold badge keeps its place. In facts, columnGap overrides only the horizontal part of
 * the gap from line, so wrapped rows stay space.s apart.
 */
const styles = StyleSheet.create({
  head: { height: 200, justifyContent: 'space-between', overflow: 'hidden' },
  veil: { backgroundColor: colors.imageOverlay },
  foot: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 120 },
  words: { gap: space.xs, padding: space.l },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flexShrink: 1 },
  gold: { paddingVertical: space.xxs, paddingHorizontal: 6, borderRadius: 6, backgroundColor: colors.gold },
  facts: { flexWrap: 'wrap', columnGap: space.m },
  rating: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
