/*
 * Fills the shared bank card tile with one consumer card: the face with its number, and buttons to
 * reveal, make default and delete. It holds no state and doesn't check the password itself;
 * BankCard does that and then sets revealed for the matching card. The card's raw fields are read
 * through helpers before they are drawn.
 */
import { StyleSheet } from 'react-native';

import type { BankCard } from '../../../api/account/bankCards';
import { readFlag, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { MIN_TOUCH_SIZE } from '../../../components/tokens';
import { BankCardFace } from '../../../domains/money/BankCardFace';
import { BankCardButton, BankCardTile } from '../../../domains/money/BankCardTile';
import { copyText } from '../../../services/copyText';
import { getMaskedCardNumber, groupCardDigits } from '../../../services/wallet/cardNumbers';

interface Props {
  card: BankCard;
  /** Whether the complete card number is visible. */
  revealed: boolean;
  /**
   * Set while an action on this card is running. It disables the default and delete buttons but
   * not the one that shows or hides the number.
   */
  busy: boolean;
  onShow: () => void;
  onHide: () => void;
  onMakeDefault: () => void;
  onDelete: () => void;
}

/** A bank card. The user must enter the payment password to see its complete number. */
export function ConsumerBankCard({ card, revealed, busy, onShow, onHide, onMakeDefault, onDelete }: Props) {
  // This field decides what can be revealed. A card without it, such as one just added, has no
  // show button, and its number stays masked even if revealed is set.
  const { cardNo } = card;
  // Converted once, so that the face, the label and the disabled state agree on whether this is
  // the default card.
  const isDefault = readFlag(card.isDefault);
  const bankName = readText(card.bankName);
  // Copies the digits without the spaces of the display, and leaves the confirmation text to
  // copyText.
  const copy = () => copyText(readText(cardNo).replace(/\s/g, ''), '卡号已复制');
  return (
    <BankCardTile
      face={
        <BankCardFace
          bankName={bankName}
          cardType={readText(card.cardType) || '储蓄卡'}
          number={revealed && cardNo ? groupCardDigits(cardNo) : getMaskedCardNumber(card)}
          isDefault={isDefault}
        >
          {revealed && cardNo && (
            <Touchable accessibilityLabel="复制卡号" style={styles.copy} onPress={() => void copy()}>
              <Icon name="copy" size={18} color="onAccent" />
              <AppText kind="small" strong color="onAccent">
                复制卡号
              </AppText>
            </Touchable>
          )}
        </BankCardFace>
      }
    >
      {cardNo && (
        <BankCardButton
          icon={revealed ? 'eyeOff' : 'eye'}
          label={revealed ? '隐藏' : '显示'}
          bankName={bankName}
          onPress={revealed ? onHide : onShow}
        />
      )}
      <BankCardButton
        label={isDefault ? '默认卡' : '设为默认'}
        bankName={bankName}
        disabled={isDefault || busy}
        onPress={onMakeDefault}
      />
      <BankCardButton icon="xshanchu" label="删除" bankName={bankName} disabled={busy} onPress={onDelete} />
    </BankCardTile>
  );
}

/**
 * The copy button is as tall as a touch target should be; the negative bottom margin takes back 14
 * of that height in the layout.
 */
const styles = StyleSheet.create({
  copy: {
    alignSelf: 'flex-start',
    height: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginBottom: -14,
  },
});
