/*
 * Shows bank cards as a radio group and reports the one that the user presses. The selection
 * belongs to the caller: a press only calls `onSelect`, and the mark moves when a new
 * `selectedCard` comes back.
 */
import { StyleSheet, View } from 'react-native';

import type { BankCard } from '../../../api/account/bankCards';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { ChoiceCard } from '../../../components/controls/ChoiceCard';
import { Icon } from '../../../components/icons/Icon';
import { radius, space } from '../../../components/tokens';
import { getBankColor } from '../../../domains/money/bankColor';
import { describeCard, getMaskedCardNumber } from '../../../services/wallet/cardNumbers';

interface Props {
  cards: BankCard[];
  /**
   * `undefined` while no card is selected. Cards are compared by `id`, so a newly loaded object
   * for the same card stays selected.
   */
  selectedCard: BankCard | undefined;
  onSelect: (card: BankCard) => void;
}

export const BankCardChoice = ({ cards, selectedCard, onSelect }: Props) => (
  <View accessibilityRole="radiogroup" aria-label="到账银行卡" style={styles.cards}>
    {cards.map((card) => {
      // The name is used three times: in the label for screen readers, for the colour of the disc
      // and as the visible title.
      const bankName = readText(card.bankName);
      const number = getMaskedCardNumber(card);
      return (
        <ChoiceCard
          key={card.id}
          label={describeCard(bankName, number)}
          selected={card.id === selectedCard?.id}
          onPress={() => onSelect(card)}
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
        </ChoiceCard>
      );
    })}
  </View>
);

/**
 * Width and height share this value, because full rounding gives a circle only if both are equal.
 */
const DISC_SIZE = 36;

const styles = StyleSheet.create({
  cards: { gap: space.s },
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
