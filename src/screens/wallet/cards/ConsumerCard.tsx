/*
 * Combines the card face and the action buttons for one bank card into the shared tile. Everything
 * that changes comes from the owner: revealed switches the number, the eye icon and the copy
 * button together, and busy blocks the changes to the card. No password is asked for here, so the
 * owner must set revealed only after its own check.
 */
import { StyleSheet } from 'react-native';

import type { BankCard } from '../../../api/account/bankCards';
import { readFlag, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { MIN_TOUCH_SIZE } from '../../../components/tokens';
import { BankCardFace } from '../../../domains/money/BankCardFace';
import { CardAction, CardTile } from '../../../domains/money/CardTile';
import { copyText } from '../../../services/copyText';
import { inFours, maskedNumberOf } from '../../../services/wallet/cardNumbers';

interface Props {
  card: BankCard;
  /** Its whole number is to be seen. */
  revealed: boolean;
  /**
   * The default button is also disabled for a card that already is the default, whatever this
   * value is.
   */
  busy: boolean;
  /**
   * One button serves both this callback and onHide; revealed decides which of them a press calls.
   */
  onShow: () => void;
  onHide: () => void;
  onMakeDefault: () => void;
  onDelete: () => void;
}

/** A card with its number, which only the payment password brings to light. */
export function ConsumerCard({ card, revealed, busy, onShow, onHide, onMakeDefault, onDelete }: Props) {
  // An empty or missing value removes both the show button and the copy button, and the face falls
  // back to the masked number.
  const { cardNo } = card;
  const isDefault = readFlag(card.isDefault);
  // Also passed to each action as its about text, since the labels alone are the same on every
  // card.
  const bankName = readText(card.bankName);
  // Any white space in the stored number is removed first, so the clipboard gets "12345678" for
  // "1234 5678".
  const copy = () => copyText(readText(cardNo).replace(/\s/g, ''), '卡号已复制');
  return (
    <CardTile
      face={
        <BankCardFace
          bankName={bankName}
          kind={readText(card.cardType) || '储蓄卡'}
          number={revealed && cardNo ? inFours(cardNo) : maskedNumberOf(card)}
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
        <CardAction
          icon={revealed ? 'eyeOff' : 'eye'}
          label={revealed ? '隐藏' : '显示'}
          about={bankName}
          onPress={revealed ? onHide : onShow}
        />
      )}
      <CardAction
        label={isDefault ? '默认卡' : '设为默认'}
        about={bankName}
        disabled={isDefault || busy}
        onPress={onMakeDefault}
      />
      <CardAction icon="xshanchu" label="删除" about={bankName} disabled={busy} onPress={onDelete} />
    </CardTile>
  );
}

/**
 * Aligning to the start keeps the touch area as wide as the icon and text, instead of stretching
 * it across the face.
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
