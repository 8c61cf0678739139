import { Children, Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { colors, space } from '../../components/tokens';

interface Props {
  /** Pass a `BankCardFace`. */
  face: React.ReactNode;
  /** Pass a `BankCardButton` for each button. */
  children: React.ReactNode;
}

/** Shows a bank card, with a row of buttons below it. */
export const BankCardTile = ({ face, children }: Props) => (
  <Card unpadded style={styles.tile}>
    {face}
    <View style={styles.actions}>
      {Children.toArray(children).map((action, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- an action is its place in the row
        <Fragment key={index}>
          {index > 0 && <View style={styles.line} />}
          {action}
        </Fragment>
      ))}
    </View>
  </Card>
);

interface ActionProps {
  label: string;
  /** Part of the accessibility label, because the buttons of all cards have the same text. */
  bankName: string;
  icon?: IconName;
  disabled?: boolean;
  onPress: () => void;
}

export const BankCardButton = ({ label, bankName, icon, disabled, onPress }: ActionProps) => (
  <Touchable
    accessibilityLabel={label}
    labelSuffix={bankName}
    disabled={disabled}
    style={styles.action}
    onPress={onPress}
  >
    {icon && <Icon name={icon} size={18} color={disabled ? 'idle' : 'text'} />}
    <AppText kind="small" strong={!disabled} color={disabled ? 'textFaint' : 'text'} numberOfLines={1}>
      {label}
    </AppText>
  </Touchable>
);

const styles = StyleSheet.create({
  tile: { overflow: 'hidden' },
  actions: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.s },
  action: { flex: 1, height: 48, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  line: { width: 1, height: 20, backgroundColor: colors.line },
});
