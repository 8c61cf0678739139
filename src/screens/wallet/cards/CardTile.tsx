/*
 * Draws a bank card with a row of actions below it. The component keeps no state: its owner
 * decides through the props whether the number is revealed and whether an action is running, and
 * each press is passed back through a callback. Copying the number is the exception, which the
 * tile handles itself. The complete number is shown only if revealed is set and the card has a
 * cardNo; otherwise the masked form is drawn.
 */
import { StyleSheet, View } from 'react-native';

import type { BankCard } from '../../../api/account/bankCards';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import type { GlyphName } from '../../../components/icons/glyphs';
import { Icon } from '../../../components/icons/Icon';
import { colors, space, TOUCH_SIZE } from '../../../components/tokens';
import { BankCardFace } from '../../../domains/money/BankCardFace';
import { showAlert } from '../../../platform/alerts/alert';
import { copyText } from '../../../services/copyText';
import { inFours, maskedNumberOf } from '../../../services/wallet/cardNumbers';

interface Props {
  card: BankCard;
  /** Its whole number is to be seen. */
  revealed: boolean;
  /**
   * Blocks the default and delete actions. Showing, hiding and copying the number stay possible.
   */
  busy: boolean;
  onShow: () => void;
  onHide: () => void;
  onMakeDefault: () => void;
  onDelete: () => void;
}

/** A card with its number, and below it what can be done with it. */
export function CardTile({ card, revealed, busy, onShow, onHide, onMakeDefault, onDelete }: Props) {
  const { cardNo, isDefault } = card;
  const bankName = readText(card.bankName);
  // The face shows the number in groups, but the copy has no white space, so "1234 5678" is copied
  // as "12345678". The confirmation appears only if copyText reports success.
  const copy = async () => {
    if (await copyText(readText(cardNo).replace(/\s/g, ''))) showAlert('提示', '卡号已复制');
  };
  return (
    <Card flush style={styles.tile}>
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
      <View style={styles.actions}>
        {cardNo && (
          <>
            <Action
              icon={revealed ? 'eyeOff' : 'eye'}
              label={revealed ? '隐藏' : '显示'}
              about={bankName}
              onPress={revealed ? onHide : onShow}
            />
            <View style={styles.line} />
          </>
        )}
        <Action
          label={isDefault ? '默认卡' : '设为默认'}
          about={bankName}
          disabled={isDefault || busy}
          onPress={onMakeDefault}
        />
        <View style={styles.line} />
        <Action danger icon="xshanchu" label="删除" about={bankName} disabled={busy} onPress={onDelete} />
      </View>
    </Card>
  );
}

/**
 * What one button of the action row needs. Without an icon, the label stands alone, as it does for
 * the default card action.
 */
interface ActionProps {
  label: string;
  /** The bank, for those who hear the screen. */
  about: string;
  icon?: GlyphName;
  /**
   * Colours the icon only; the label keeps the normal text colour. A disabled action loses the
   * danger colour too.
   */
  danger?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/**
 * Every card has buttons with the same labels, so the accessibility label adds the bank: a screen
 * reader hears 删除 followed by the bank's name. The visible label is kept to one line, because the
 * row has a fixed height.
 */
const Action = ({ label, about, icon, danger, disabled, onPress }: ActionProps) => (
  <Touchable accessibilityLabel={`${label}，${about}`} disabled={disabled} style={styles.action} onPress={onPress}>
    {icon && <Icon name={icon} size={18} color={disabled ? 'idle' : danger ? 'danger' : 'text'} />}
    <AppText kind="small" strong={!disabled} color={disabled ? 'textFaint' : 'text'} numberOfLines={1}>
      {label}
    </AppText>
  </Touchable>
);

/**
 * Hidden overflow clips the content to the shape of the tile. The actions share the width equally,
 * whether two or three are shown, and the dividers are shorter than the buttons: 20 against 48.
 * The negative margin below the copy button lets its touch area be tall without pushing the
 * content of the face apart by the full height.
 */
const styles = StyleSheet.create({
  tile: { overflow: 'hidden' },
  copy: {
    alignSelf: 'flex-start',
    height: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginBottom: -14,
  },
  actions: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.s },
  action: { flex: 1, height: 48, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  line: { width: 1, height: 20, backgroundColor: colors.line },
});
