/*
 * Draws the settlement card: a dark upper part with method, holder and number, and below it rows
 * for the bank and branch. It holds no state; the parent passes `fullNumber` once it is revealed,
 * and its presence switches the number, the text selection and the actions. Without a masked
 * number the card counts as missing: dashes stand in for the details, and the actions disappear.
 */
import { StyleSheet, View } from 'react-native';

import type { SettlementAccountInfo } from '../../../api/account/settlementAccount';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../../components/tokens';
import { copyText } from '../../../services/copyText';
import { groupCardDigits } from '../../../services/wallet/cardNumbers';
import { DarkCard } from '../../common/DarkCard';

/**
 * A type that isn't listed gives undefined, and its line is then left out.
 */
const TYPES: Record<string, string> = { BANK_ACCOUNT_CORPORATE: '对公账户', BANK_ACCOUNT_PERSONAL: '法人私卡' };

/**
 * Both the dash on the page and the mark by which `isMissing` recognises an absent card.
 */
const NO_CARD = '—';

interface Props {
  info: SettlementAccountInfo;
  /** The whole card number, once the user has revealed it. */
  fullNumber?: string;
  /**
   * Only asks for the number. The card changes when the parent passes `fullNumber`.
   */
  onReveal: () => void;
  onHide: () => void;
}

export function SettlementCard({ info, fullNumber, onReveal, onHide }: Props) {
  const type = TYPES[readText(info.lianlian_settle_account_type)];
  const masked = readText(info.card_display) || NO_CARD;
  // Compares with the dash because `masked` has already been replaced by it when the server sent
  // no number.
  const isMissing = masked === NO_CARD;
  // A missing card shows a dash as the name. A card that is there but has no name gets an empty
  // string, which drops the whole line.
  const name = readText(info.settlement_account_name) || (isMissing ? NO_CARD : '');
  const canonical = readText(info.settlement_account_name_canonical);
  // Rows without a value are dropped when there is a card, but kept with a dash when there is
  // none. With a bank and no branch, an existing card shows one row; a missing card shows two.
  const facts = [
    ['开户银行：', readText(info.bank_head)],
    ['支行信息：', readText(info.branch_line)],
  ].filter(([, value]) => value || isMissing);
  // The dark part loses its lower corners only if rows follow, so that it joins them without a
  // gap. With no rows it keeps its own shape. `unpadded` lets it reach the card's edges, and each
  // row brings its own margins.
  return (
    <Card unpadded style={styles.card}>
      <DarkCard style={facts.length > 0 && styles.upper}>
        <View style={styles.head}>
          <View style={styles.disc}>
            <Icon name="bank" size={24} color="onInk" />
          </View>
          <View style={styles.words}>
            <AppText kind="title" color="onInk">
              {readText(info.settlement_method_label)}
            </AppText>
            {type && (
              <AppText kind="small" color="onInkSoft">
                {type}
              </AppText>
            )}
          </View>
        </View>
        {name !== '' && (
          <AppText kind="small" color="onInkSoft">
            结算户名：
            <AppText kind="small" strong color="onInk">
              {name}
            </AppText>
          </AppText>
        )}
        {canonical !== '' && (
          <AppText kind="small" color="onInkSoft">
            {canonical}
          </AppText>
        )}
        <AppText kind="heading" color="onInk" selectable={Boolean(fullNumber)} style={styles.number}>
          {fullNumber ? groupCardDigits(fullNumber) : masked}
        </AppText>
        {!isMissing && (
          <View style={styles.actions}>
            {fullNumber ? (
              <>
                <CardAction icon="copy" label="复制卡号" onPress={() => void copyText(fullNumber, '卡号已复制')} />
                <CardAction icon="eyeOff" label="隐藏" onPress={onHide} />
              </>
            ) : (
              <CardAction icon="eye" label="查看完整卡号" onPress={onReveal} />
            )}
          </View>
        )}
      </DarkCard>
      {facts.map(([label, value], index) => (
        <View key={label} style={[styles.fact, index > 0 && styles.line]}>
          <AppText kind="small" color="textSoft">
            {label}
          </AppText>
          <AppText kind="lead">{value || NO_CARD}</AppText>
        </View>
      ))}
    </Card>
  );
}

/**
 * Defined below its user, which works because `SettlementCard` first reads it when it renders,
 * after the module has loaded.
 */
const CardAction = ({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) => (
  <Touchable accessibilityLabel={label} style={styles.action} onPress={onPress}>
    <Icon name={icon} size={20} color="toastWarm" />
    <AppText strong color="toastWarm">
      {label}
    </AppText>
  </Touchable>
);

const DISC_SIZE = 44;

/**
 * `tabular-nums` gives all digits the same width, so the number's columns stay even. The negative
 * margin under the actions takes back part of the height that the touch size adds around their
 * text. `overflow: 'hidden'` clips the dark part to the card's corners.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  upper: { borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginVertical: space.xs, marginBottom: space.xl },
  disc: {
    width: DISC_SIZE,
    height: DISC_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.inkPressed,
  },
  words: { flex: 1 },
  number: { marginTop: space.xs, fontVariant: ['tabular-nums'] },
  actions: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xl, marginTop: space.s, marginBottom: -space.s },
  action: { height: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.s },
  fact: { marginHorizontal: space.xl, paddingVertical: space.m },
  line: { borderTopWidth: 1, borderTopColor: colors.line },
});
