/*
 * Draws the head of a shop: avatar, name, status, description, an optional note, region, owner and
 * the offline points ratio. It only displays what it is given, and parts whose text is empty are
 * left out. The ratio has three states: a text for shops still to join, a dash if there is no
 * number, and otherwise a percentage.
 */
import { StyleSheet, View } from 'react-native';

import type { AgentRegionShop } from '../../../api/account/agent';
import { readNumber, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Tag } from '../../../components/controls/Badge';
import { Amount } from '../../../components/figures/Amount';
import { Avatar } from '../../../components/lists/Avatar';
import { colors, radius, space } from '../../../components/tokens';
import { formatProfitRatioPct } from '../../../services/shops/format';
import { IconFact } from '../../common/IconFact';
import { shopAvatarUri } from '../../common/shopAvatarUri';
import { getStatusInfo } from './shopWords';

interface Props {
  /**
   * Its text fields are passed through `readText` before being compared with an empty string, so
   * missing values and empty ones are treated alike. The row for region and owner disappears when
   * both are empty, since an empty row would still take up a gap in the parent's layout.
   */
  shop: AgentRegionShop;
  /** It is still to join: nothing is known of its points. */
  isPending: boolean;
  /** Why it is here. */
  note?: string;
  /** Of its description. */
  lines: number;
}

/** Who a shop of the region is. */
export const ShopHead = ({ shop, isPending, note, lines }: Props) => (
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
          <AppText kind="small" color="textSoft" numberOfLines={lines}>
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
          <IconFact icon="xshouhuodizhi" text={readText(shop.region)} style={styles.shrinks} />
        )}
        {readText(shop.ownerName) !== '' && (
          <IconFact icon="xwode" text={readText(shop.ownerName)} style={styles.shrinks} />
        )}
      </View>
    )}
    <View style={styles.points}>
      <AppText color="textSoft">线下积分比</AppText>
      {isPending ? <AppText color="textSoft">待入驻</AppText> : <Ratio value={readNumber(shop.offlineProfitRatio)} />}
    </View>
  </>
);

/**
 * Tests for null and not for a falsy value, so a ratio of 0 is shown as a percentage, while the
 * dash is kept for a ratio that couldn't be read. `formatProfitRatioPct` converts the number, and
 * the unit is added here.
 */
const Ratio = ({ value }: { value: number | null }) =>
  value === null ? (
    <AppText color="textSoft">—</AppText>
  ) : (
    <Amount size="m" unit="%" decimals="shortest" color="accentText" value={formatProfitRatioPct(value)} />
  );

/**
 * React Native doesn't shrink items in a row by default. Without `shrinks`, a long name would push
 * the status tag out of the card, and a long region would do the same to the owner. The minimum
 * height of `points` keeps that row from changing its size between the small text and the larger
 * figure.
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
