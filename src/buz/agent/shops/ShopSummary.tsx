/*
 * Draws the head of a shop entry as a fragment, so the parent supplies the container and the
 * spacing between the blocks. Optional texts go through readText, and an empty result removes the
 * element: without a note, description, region and owner, just the avatar row and the points row
 * remain. The points row shows a fixed text while the shop is pending, and otherwise leaves it to
 * PointsRatio to tell a missing ratio from zero.
 */
import { StyleSheet, View } from 'react-native';

import type { AgentRegionShop } from '../../../api/account/agent';
import { readNumber, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Tag } from '../../../components/controls/Badge';
import { Amount } from '../../../components/figures/Amount';
import { Avatar } from '../../../components/lists/Avatar';
import { colors, radius, space } from '../../../components/tokens';
import { formatProfitRatioPct } from '../../../services/shops/shopFormats';
import { IconText } from '../../common/IconText';
import { shopAvatarUri } from '../../common/shopAvatarUri';
import { getStatusInfo } from './regionShops';

/**
 * The caller decides `isPending`. It isn't derived from `shop.status` here, so the tag and the
 * points row can follow different fields.
 */
interface Props {
  shop: AgentRegionShop;
  /** Whether the shop is still an application. Its points ratio isn't known yet. */
  isPending: boolean;
  /** Explains why the shop is in the list, for example because it is bound to the agent. */
  note?: string;
  /**
   * The limit for the description. A longer one is cut off, so that entries in a list keep a
   * similar height.
   */
  descriptionLines: number;
}

/** Shows a shop's name, status, region, owner and points ratio. */
export const ShopSummary = ({ shop, isPending, note, descriptionLines }: Props) => (
  <>
    <View style={styles.shop}>
      <Avatar size={56} placeholder="xdianpu" uri={shopAvatarUri(shop.avatar)} />
      <View style={styles.words}>
        <View style={styles.name}>
          <AppText kind="title" numberOfLines={2} style={styles.shrinks}>
            {readText(shop.name)}
          </AppText>
          {shop.status && <Tag {...getStatusInfo(shop.status)} />}
        </View>
        {readText(shop.description) !== '' && (
          <AppText kind="small" color="textSoft" numberOfLines={descriptionLines}>
            {readText(shop.description)}
          </AppText>
        )}
      </View>
    </View>
    {note && (
      <AppText kind="small" color="info" style={styles.note}>
        {note}
      </AppText>
    )}
    {(readText(shop.region) !== '' || readText(shop.ownerName) !== '') && (
      <View style={styles.facts}>
        {readText(shop.region) !== '' && (
          <IconText icon="xshouhuodizhi" text={readText(shop.region)} style={styles.shrinks} />
        )}
        {readText(shop.ownerName) !== '' && (
          <IconText icon="xwode" text={readText(shop.ownerName)} style={styles.shrinks} />
        )}
      </View>
    )}
    <View style={styles.points}>
      <AppText color="textSoft">线下积分比</AppText>
      {isPending ? (
        <AppText color="textSoft">待入驻</AppText>
      ) : (
        <PointsRatio value={readNumber(shop.offlineProfitRatio)} />
      )}
    </View>
  </>
);

/**
 * Compares with null instead of testing for a falsy value, so a ratio of 0 is still shown as a
 * percentage. The formatted value comes without its sign, which is why `unit` adds the %.
 */
const PointsRatio = ({ value }: { value: number | null }) =>
  value === null ? (
    <AppText color="textSoft">—</AppText>
  ) : (
    <Amount size="m" unit="%" decimals="shortest" color="accentText" value={formatProfitRatioPct(value)} />
  );

/**
 * React Native doesn't shrink flex items by default. `shrinks` lets a long name or region give
 * way, so that the tag or the owner beside it stays within the row.
 */
const styles = StyleSheet.create({
  shop: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  shrinks: { flexShrink: 1 },
  note: { padding: space.m, borderRadius: radius.m, backgroundColor: colors.infoSoft },
  facts: { flexDirection: 'row', gap: space.l },
  points: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: space.s,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
});
