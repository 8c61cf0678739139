/*
 * Offers the shop's address and the address book as two radio options, and shows the resulting
 * receiver below them. It keeps no state: the values come from useReceiverChoice through the
 * props, and a press calls one of the hook's functions.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { ChoiceCard } from '../../../components/controls/ChoiceCard';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { LoadableText } from '../../../components/page/LoadableText';
import { colors, radius, space } from '../../../components/tokens';
import { addNonBreakingSpaces } from '../../../services/addresses/addresses';
import type { useReceiverChoice } from './useReceiverChoice';

/**
 * Derived from the hook, so that the checkout can spread the hook's result into this component. A
 * renamed field there becomes a type error here.
 */
type Props = ReturnType<typeof useReceiverChoice>;

export const ReceiverChoice = (props: Props) => {
  // A hint takes precedence over the shop's details, even if a shop is present. Pressing the
  // second option opens the address book, and the option is marked as selected only when source is
  // 'address'. The summary at the end depends on receiver alone, so it appears for either source.
  const { source, receiver, shop, hint, isLoading, applyShopAddress, openAddressBook } = props;
  return (
    <View style={styles.choices}>
      <View accessibilityRole="radiogroup" aria-label="收货信息" style={styles.choices}>
        <ReceiverOption
          icon="xdianpu"
          title="使用店铺地址"
          note={isLoading ? undefined : shop && !hint ? `${shop.name} · ${shop.phone}\n${shop.address}` : hint}
          selected={source === 'shop'}
          onPress={applyShopAddress}
        />
        <ReceiverOption
          icon="xshouhuodizhi"
          title="收货地址"
          note={
            source === 'address' && receiver
              ? `${receiver.name}  ${receiver.phone}\n${addNonBreakingSpaces(receiver.address)}`
              : '先添加收货地址，再点选一条作为收货信息'
          }
          selected={source === 'address'}
          endContent={source === 'address' ? undefined : <Icon name="xyoujiantou" size={20} color="textFaint" />}
          onPress={openAddressBook}
        />
      </View>
      {receiver && (
        <View style={styles.present}>
          <AppText kind="small" color="textSoft">
            当前收货信息
          </AppText>
          <AppText strong>{`${receiver.name}\u3000${receiver.phone}`}</AppText>
          <AppText>{addNonBreakingSpaces(receiver.address)}</AppText>
        </View>
      )}
    </View>
  );
};

interface OptionProps extends Pick<React.ComponentProps<typeof ChoiceCard>, 'selected' | 'endContent' | 'onPress'> {
  icon: IconName;
  title: string;
  /** Undefined while loading. */
  note: string | undefined;
}

/**
 * The spoken label joins the title and the note. While the note is undefined, filter drops it, so
 * the label is the title without a trailing comma. The selected flag is read here for the colors
 * and also reaches ChoiceCard through the spread.
 */
const ReceiverOption = ({ icon, title, note, ...card }: OptionProps) => (
  <ChoiceCard onPage label={[title, note].filter(Boolean).join('，')} {...card}>
    <View style={styles.icon}>
      <Icon name={icon} size={24} color={card.selected ? 'accentText' : 'ink'} />
    </View>
    <View style={styles.words}>
      <AppText strong color={card.selected ? 'accentText' : 'text'}>
        {title}
      </AppText>
      <LoadableText kind="small" letters={14} lines={2} color="textSoft">
        {note}
      </LoadableText>
    </View>
  </ChoiceCard>
);

/**
 * The icon stays level with the first line of text when the note takes two lines.
 */
const styles = StyleSheet.create({
  choices: { gap: space.s },
  icon: { alignSelf: 'flex-start' },
  words: { flex: 1 },
  present: { padding: space.l, borderRadius: radius.l, backgroundColor: colors.sunken },
});
