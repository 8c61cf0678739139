/*
 * Shows a card with one row per status, the current one highlighted and ticked, and a close button
 * below. It has no state of its own: the parent decides whether it is visible and which value is
 * selected. Pressing a row reports the value and then asks the parent to close, while the close
 * button leaves the selection as it is.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { ModalLayer } from '../../../components/layers/ModalLayer';
import { colors, radius, space } from '../../../components/tokens';

interface Props {
  visible: boolean;
  onClose: () => void;
  /**
   * The value is also the React key of the row, so it must be unique within the list.
   */
  options: { value: string; label: string }[];
  /**
   * Compared with the value of each option. If none is equal, no row is marked.
   */
  selected: string;
  onSelect: (value: string) => void;
}

export const StatusFilterDialog = ({ visible, onClose, options, selected, onSelect }: Props) => (
  <ModalLayer kind="card" label="选择状态" visible={visible} onClose={onClose}>
    <ScrollView accessibilityViewIsModal bounces={false} style={styles.card}>
      <AppText kind="title" center accessibilityRole="header" style={styles.title}>
        选择状态
      </AppText>
      {options.map(({ value, label }) => (
        <Touchable
          key={value}
          accessibilityLabel={label}
          aria-selected={value === selected}
          pressEffect="background"
          style={[styles.option, value === selected && styles.chosen]}
          onPress={() => {
            // Choosing doesn't hide the dialog by itself, hence the second call. Both also run if
            // the row was already selected.
            onSelect(value);
            onClose();
          }}
        >
          <AppText strong={value === selected} style={styles.label}>
            {label}
          </AppText>
          {value === selected && <Icon name="check" size={20} />}
        </Touchable>
      ))}
      <View style={styles.gap} />
      <Touchable accessibilityLabel="关闭" pressEffect="background" style={styles.close} onPress={onClose}>
        <AppText strong>关闭</AppText>
      </Touchable>
    </ScrollView>
  </ModalLayer>
);

/**
 * A ScrollView grows to fill its parent by default. With flexGrow 0 the card is only as tall as
 * its rows, and it scrolls if they don't fit.
 */
const styles = StyleSheet.create({
  card: {
    flexGrow: 0,
    width: '100%',
    maxWidth: 360,
    paddingTop: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.card,
  },
  title: { paddingBottom: space.m },
  option: {
    height: 48,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.xl,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  chosen: { backgroundColor: colors.lit },
  label: { flex: 1 },
  gap: { height: space.s, backgroundColor: colors.background },
  close: { height: 56, alignItems: 'center', justifyContent: 'center' },
});
