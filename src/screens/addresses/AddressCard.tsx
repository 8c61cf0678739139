import { StyleSheet, View } from 'react-native';

import type { ShippingAddress } from '../../api/account/addresses';
import { readFlag } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Tag } from '../../components/controls/Badge';
import { Button } from '../../components/controls/Button';
import { IconButton } from '../../components/controls/IconButton';
import { TextLink } from '../../components/controls/TextLink';
import { MIN_TOUCH_SIZE, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { addNonBreakingSpaces, formatAddressLine } from '../../services/addresses/addresses';

interface Props {
  address: ShippingAddress;
  busy: boolean;
  /** Whether a request for a new default address is running, for this card or another one. */
  isSettingDefault: boolean;
  /**
   * Set this if the user has to choose an address: a press on the card chooses it. The card then has a button 使用该地址
   * (use this address) instead of the buttons for editing.
   */
  onUse?: () => void;
  onEdit: () => void;
  onSetDefault: () => void;
  onDelete: () => void;
}

export function AddressCard({ address, busy, isSettingDefault, onUse, onEdit, onSetDefault, onDelete }: Props) {
  const { receiver_name, mobile, province, city, district, detail_address } = address;
  const isDefault = readFlag(address.is_default);
  const { isVeryNarrow } = useScreenSize();
  const cannotSetDefault = busy || isSettingDefault;
  const card = (
    <Card style={styles.card}>
      <View style={[styles.receiver, isVeryNarrow && styles.wraps]}>
        <AppText kind="title" numberOfLines={1} style={styles.name}>
          {receiver_name}
        </AppText>
        <AppText kind="small" color="textSoft" style={styles.phone}>
          {mobile}
        </AppText>
        {!onUse && (
          <View style={styles.icons}>
            <IconButton
              name="edit"
              size={20}
              color="textSoft"
              label={`编辑${receiver_name}的地址，${detail_address}`}
              onPress={onEdit}
            />
            <IconButton
              name="xshanchu"
              size={20}
              color="textSoft"
              label={`删除${receiver_name}的地址，${detail_address}`}
              disabled={busy}
              onPress={onDelete}
            />
          </View>
        )}
      </View>
      <View style={styles.region}>
        {isDefault && <Tag label="默认" tone="lit" />}
        <AppText kind="small" color="textSoft" style={styles.name}>
          {formatAddressLine({ province, city, district })}
        </AppText>
      </View>
      <AppText kind="lead">{addNonBreakingSpaces(detail_address)}</AppText>
      {onUse ? (
        <Button
          label={busy ? '保存中…' : '使用该地址'}
          labelSuffix={`${receiver_name}，${detail_address}`}
          kind="ink"
          size="medium"
          disabled={busy}
          style={styles.use}
          onPress={onUse}
        />
      ) : (
        !isDefault && (
          <TextLink
            label="设为默认"
            labelSuffix={`${receiver_name}，${detail_address}`}
            color={cannotSetDefault ? 'textFaint' : 'accentText'}
            disabled={cannotSetDefault}
            style={styles.setDefault}
            onPress={onSetDefault}
          />
        )
      )}
    </Card>
  );
  if (!onUse) return card;
  return (
    // Screen readers and the keyboard use the button within the card.
    <Touchable
      accessibilityRole="none"
      accessible={false}
      tabIndex={-1}
      pressEffect="shrink"
      onPress={busy ? undefined : onUse}
    >
      {card}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: { paddingTop: space.s, paddingBottom: space.m },
  receiver: { minHeight: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.s },
  wraps: { flexWrap: 'wrap', alignContent: 'center', rowGap: 0 },
  name: { flexShrink: 1 },
  phone: { fontVariant: ['tabular-nums'] },
  region: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  // The last icon's touch area is larger than the icon. This margin aligns the visible icon with the text.
  icons: { marginLeft: 'auto', flexDirection: 'row', marginRight: -space.m },
  // As wide as its text: a press beside the link must not change the default address.
  setDefault: { alignSelf: 'flex-start' },
  use: { marginTop: space.m, marginBottom: space.xs },
});
