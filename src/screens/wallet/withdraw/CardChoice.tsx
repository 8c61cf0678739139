/*
 * Shows bank cards as rows of a radio group, each with a coloured disc, the bank's name, the
 * masked number and a radio mark. Pressing a row passes its card to `onChoose`; the highlight
 * follows only when the caller returns that card as `chosen`. Each row is a `Touchable` that sets
 * its own radio role, label and checked state.
 */
import { StyleSheet, View } from 'react-native';

import type { BankCard } from '../../../api/account/bankCards';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { RadioMark } from '../../../components/controls/Checkbox';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { getBankColor } from '../../../domains/money/bankColour';
import { cardWords, maskedNumberOf } from '../../../services/wallet/cardNumbers';

interface Props {
  cards: BankCard[];
  chosen: BankCard | undefined;
  onChoose: (card: BankCard) => void;
}

/** The card that the money goes to. */
export const CardChoice = ({ cards, chosen, onChoose }: Props) => (
  <View accessibilityRole="radiogroup" aria-label="到账银行卡" style={styles.cards}>
    {cards.map((card) => {
      // Compares ids rather than objects, so the choice survives a reload of the cards. The result
      // drives the checked state for screen readers, the highlighted border and the radio mark,
      // which therefore always agree.
      const isChosen = card.id === chosen?.id;
      const bankName = readText(card.bankName);
      const number = maskedNumberOf(card);
      return (
        <Touchable
          key={card.id}
          accessibilityRole="radio"
          accessibilityLabel={cardWords(bankName, number)}
          aria-checked={isChosen}
          feel="shrink"
          style={[styles.card, isChosen && styles.chosen]}
          onPress={() => onChoose(card)}
        >
          <View style={[styles.disc, { backgroundColor: getBankColor(bankName) }]}>
            <Icon name="bank" size={20} color="onAccent" />
          </View>
          <View style={styles.words}>
            <AppText strong numberOfLines={1}>
              {bankName}
            </AppText>
            <AppText kind="small" color="textSoft" style={styles.number}>
              {number}
            </AppText>
          </View>
          <RadioMark chosen={isChosen} />
        </Touchable>
      );
    })}
  </View>
);

const DISC_SIZE = 36;

/**
 * `chosen` is applied after `card` and overrides it. Its border is 1 wider and its horizontal
 * padding 1 smaller, so border plus padding stays at `space.l + 1` in both states and the content
 * doesn't move sideways when a row is chosen. If one of the two values changes, the other must
 * follow.
 */
const styles = StyleSheet.create({
  cards: { gap: space.s },
  card: {
    minHeight: 68,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.m,
  },
  chosen: {
    paddingHorizontal: space.l - 1,
    borderWidth: 2,
    borderColor: colors.accent,
    backgroundColor: colors.accentSoft,
  },
  disc: {
    width: DISC_SIZE,
    height: DISC_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  words: { flex: 1 },
  number: { fontVariant: ['tabular-nums'] },
});
