/*
 * Lays out a food delivery page from sample lists: a fixed header and search row, then a scrolling
 * part with deals, filters, entries and shops. The cards only report a press. The page answers by
 * converting a sample shop to the shape that the ShopDetail route gets and navigating there, and
 * deals take the same path with the first sample shop. The search text and the chosen filter are
 * local state of the page.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Gradient } from '../../components/base/Gradient';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { SampleTag, Tag } from '../../components/controls/Badge';
import { Chip, ChipRow } from '../../components/controls/Chip';
import { IconButton } from '../../components/controls/IconButton';
import { SearchButton, SearchField } from '../../components/controls/SearchField';
import { TextLink } from '../../components/controls/TextLink';
import { Amount } from '../../components/figures/Amount';
import { Icon } from '../../components/icons/Icon';
import { IconGridCell } from '../../components/lists/IconGridCell';
import { LightStatusBar } from '../../components/page/LightStatusBar';
import { PageScrollView } from '../../components/page/PageScrollView';
import { colors, gradients, radius, space } from '../../components/tokens';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { DishName } from './DishName';
import { HorizontalScroll } from './HorizontalScroll';
import {
  ENTRIES,
  FILTERS,
  FLASH_DEALS,
  LOW_PRICES,
  PROMOTIONS,
  SAMPLE_SHOPS,
  type Deal,
  type TakeoutShop,
} from './takeoutSamples';
import { TakeoutShopCard } from './TakeoutShopCard';

/** Shows how food delivery will look. The shops and dishes are samples: nothing can be ordered yet. */
export function TakeoutPage() {
  const navigation = useAppNavigation();
  // Added below the last shop inside the scrolled content, so that the list can run to the bottom
  // of the screen and its end can still be scrolled above the system's navigation area.
  const { bottom } = useSafeAreaInsets();
  // The field is controlled: it shows this value and reports each change back to it. The search
  // row stands outside the scroll view and therefore stays in place when the page scrolls.
  const [search, setSearch] = useState('');
  // Key of the selected chip. The same comparison sets its selected look and its dot, so the two
  // can't differ. Choosing a chip replaces the key, which deselects the one before. The starting
  // value has to match a key in FILTERS for a chip to be selected at first.
  const [filter, setFilter] = useState('all');

  // Shared by the shop cards and the deals. It picks the fields it needs from the sample and
  // renames two of them: the logo becomes the image, and isBrand becomes isGold.
  const openShop = ({ id, name, logo, rating, distance, sales, isBrand }: TakeoutShop) => {
    // The samples hold distance and sales as text, but the route gets numbers. Parsing reads the
    // leading number and ignores what follows: "1.2km" would give 1.2 and "300+" would give 300.
    // Text that doesn't start with a number gives NaN, which the fallback turns into 0.
    const shop = {
      id,
      name,
      rating,
      distance: Number.parseFloat(distance) || 0,
      sales: Number.parseInt(sales, 10) || 0,
      image: logo,
      isGold: isBrand,
    };
    // The id is passed separately as well as inside the shop object, so both must come from the
    // same sample.
    navigation.navigate('ShopDetail', { shopId: id, shop });
  };
  // Each deal card gets this same handler, so the shop that opens doesn't depend on the deal.
  // SAMPLE_SHOPS must have a first entry, since openShop takes its argument apart and would throw
  // on undefined.
  const openDeal = () => openShop(SAMPLE_SHOPS[0]);

  // While the keyboard is open, "handled" lets the first tap reach a card or chip instead of only
  // closing the keyboard. In the banner, the gradient comes first because later siblings are drawn
  // above it, and the text has to stay visible. The second part combines two styles: the later one
  // replaces the gap, the top padding and the background, and the side padding stays.
  return (
    <View style={styles.screen}>
      <TakeoutHeader onBack={navigation.goBack} />
      <View style={styles.search}>
        <SearchField value={search} onChangeText={setSearch} placeholder="奶茶饮料" />
        <SearchButton />
      </View>
      <PageScrollView
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{ paddingBottom: bottom }}
      >
        <View style={styles.part}>
          <View style={styles.head}>
            <AppText kind="heading" accessibilityRole="header">
              超低价精选
            </AppText>
            <TextLink hasArrow label="更多" color="textSoft" />
          </View>
          <HorizontalScroll>
            {LOW_PRICES.map((deal) => (
              <LowPriceCard key={deal.id} {...deal} onPress={openDeal} />
            ))}
          </HorizontalScroll>
          <ChipRow>
            {FILTERS.map(({ key, label }) => (
              <Chip
                onCard
                key={key}
                label={label}
                selected={key === filter}
                hasDot={key === filter}
                onPress={() => setFilter(key)}
              />
            ))}
          </ChipRow>
          <HorizontalScroll>
            {PROMOTIONS.map((label) => (
              <Tag key={label} label={label} tone="gold" />
            ))}
          </HorizontalScroll>
          <View style={styles.grid}>
            {ENTRIES.map(({ key, ...entry }) => (
              <IconGridCell key={key} columns={5} shape="round" {...entry} />
            ))}
          </View>
        </View>
        <View style={[styles.part, styles.ground]}>
          <View style={styles.head}>
            <View style={styles.title}>
              <AppText kind="heading" accessibilityRole="header">
                神抢手
              </AppText>
              <AppText kind="small" color="textSoft">
                品质精选省心价
              </AppText>
            </View>
            <TextLink label="更多>" color="textSoft" />
          </View>
          <HorizontalScroll>
            {FLASH_DEALS.map((deal) => (
              <FlashDealCard key={deal.id} {...deal} onPress={openDeal} />
            ))}
          </HorizontalScroll>
          <Touchable accessibilityLabel="开工有礼" pressEffect="shrink" style={styles.banner}>
            <Gradient colors={[colors.gold, colors.ember]} style={StyleSheet.absoluteFill} />
            <CornerDecoration size={150} color="onAccent" opacity={0.3} />
            <AppText kind="display" color="onGold">
              开工有礼
            </AppText>
            <AppText kind="small" color="onGold" style={styles.offer}>
              开工第一杯0.01元起·领最高888元券包
            </AppText>
          </Touchable>
          <AppText kind="heading" accessibilityRole="header">
            附近商家
          </AppText>
          {SAMPLE_SHOPS.map((shop) => (
            <TakeoutShopCard key={shop.id} shop={shop} onOpen={() => openShop(shop)} />
          ))}
        </View>
      </PageScrollView>
    </View>
  );
}

/**
 * Gets the back action from the page, so that it needs no navigation of its own. The safe area is
 * added as padding inside the gradient and not as a margin, so the color reaches up behind the
 * status bar.
 */
function TakeoutHeader({ onBack }: { onBack: () => void }) {
  const { top } = useSafeAreaInsets();
  // The row can wrap. The group with the tag and the place asks for a width of 132: if less is
  // left beside the title, it moves to the next line, and otherwise it grows and pushes the last
  // button to the right.
  return (
    <Gradient colors={[...gradients.shop]} style={[styles.bar, { paddingTop: top + space.xs }]}>
      <LightStatusBar />
      <IconButton name="xfanhui" size={26} color="onAccent" label="返回" onPress={onBack} />
      <AppText kind="button" color="onAccent" accessibilityRole="header">
        美食外卖
      </AppText>
      <View style={styles.fill}>
        <SampleTag />
        <Touchable accessibilityLabel="金华镇" visibleSize={32} style={styles.place}>
          <Icon name="xshouhuodizhi" size={16} color="accentText" />
          <AppText kind="small" numberOfLines={1} style={styles.placeName}>
            金华镇
          </AppText>
          <Icon name="xyoujiantou" size={16} color="textFaint" />
        </Touchable>
      </View>
      <IconButton name="xgengduo" color="onAccent" label="更多" />
    </Gradient>
  );
}

/**
 * The fields of a deal are spread into the props, so a card reads them directly. The handler takes
 * no argument, so a card can't tell the page which deal was pressed.
 */
type DealProps = Deal & { onPress: () => void };

/**
 * The width is fixed because a horizontal row gives its children no width to fill. The name has a
 * constant height, so the price stays at the same level in neighboring cards even if one name
 * needs a single line.
 */
const LowPriceCard = ({ image, name, price, note, onPress }: DealProps) => (
  <Touchable pressEffect="shrink" style={styles.lowPrice} onPress={onPress}>
    <Picture uri={image} isProduct style={styles.lowPicture} />
    <DishName>{name}</DishName>
    <View style={styles.price}>
      <AppText kind="caption" color="accentText">
        {note}
      </AppText>
      <Amount value={price} decimals="shortest" color="accentText" />
    </View>
  </Touchable>
);

/**
 * Differs from the card above in having its own background and in showing the note after the
 * price. Price and note stand at opposite ends of the row, and the note wraps to a second line if
 * both don't fit. The card cuts off what overflows, which gives the picture its rounded upper
 * corners.
 */
const FlashDealCard = ({ image, name, price, note, onPress }: DealProps) => (
  <Touchable pressEffect="shrink" style={styles.flash} onPress={onPress}>
    <Picture uri={image} isProduct style={styles.flashPicture} />
    <View style={styles.flashWords}>
      <DishName>{name}</DishName>
      <View style={[styles.price, styles.ends]}>
        <Amount value={price} decimals="shortest" color="accentText" />
        <AppText kind="caption" strong color="danger">
          {note}
        </AppText>
      </View>
    </View>
  </Touchable>
);

/**
 * The side padding of a part must equal the negative margin in HorizontalScroll, as both use
 * space.l. With different values, the rows would stop short of the screen edge or run past it. The
 * banner hides its overflow so that the corner decoration follows the rounded shape.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.card },
  fill: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 132,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    marginLeft: space.s,
  },
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    paddingHorizontal: space.xs,
    paddingBottom: space.s,
  },
  place: {
    height: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xxs,
    paddingHorizontal: space.s,
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  placeName: { maxWidth: 100 },
  search: { flexDirection: 'row', gap: space.s, paddingVertical: space.m, paddingHorizontal: space.l },
  part: { gap: space.m, paddingHorizontal: space.l, paddingTop: space.s, paddingBottom: space.xl },
  ground: { gap: space.l, paddingTop: space.xl, backgroundColor: colors.background },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.l, marginTop: space.s, marginHorizontal: -space.xs },
  price: { flexDirection: 'row', alignItems: 'baseline', columnGap: space.xs },
  ends: { flexWrap: 'wrap', justifyContent: 'space-between' },
  lowPrice: { width: 128, gap: space.xs },
  lowPicture: { height: 112, marginBottom: space.xs, borderRadius: radius.m },
  flash: { width: 136, overflow: 'hidden', borderRadius: radius.l, backgroundColor: colors.card },
  flashPicture: { height: 104 },
  flashWords: { gap: space.xs, padding: space.m, paddingTop: space.s },
  banner: {
    height: 112,
    justifyContent: 'center',
    overflow: 'hidden',
    paddingHorizontal: space.xl,
    borderRadius: radius.l,
  },
  offer: { maxWidth: 188 },
});
