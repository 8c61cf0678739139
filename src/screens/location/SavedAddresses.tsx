/*
 * Shows the user's addresses under a heading with links to add and manage them. `useAddresses`
 * supplies the rows, the failure and the sign-in state, and these decide between an error card, a
 * skeleton, an empty card and the list. Tapping a row changes nothing here: it passes the whole
 * address to `onChoose`, and the parent decides what happens next.
 */
import { StyleSheet, View } from 'react-native';

import type { ShippingAddress } from '../../api/account/addresses';
import { readRows, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { TextLink } from '../../components/controls/TextLink';
import { Section } from '../../components/lists/ListRow';
import { EmptyCard, ErrorCard } from '../../components/page/PageState';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { colors, space } from '../../components/tokens';
import { useAddresses } from '../../domains/account/useAddresses';
import { formatAddressLine } from '../../services/addresses/addresses';
import { maskPhone } from '../../services/formats/maskPhone';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { PlaceRow } from './PlaceRow';

/** Lists the user's shipping addresses. The user can choose one to see the shops around it. */
export function SavedAddresses({ onChoose }: { onChoose: (address: ShippingAddress) => void }) {
  const navigation = useAppNavigation();
  // Loaded data takes precedence over a failure: the error card appears only without `data`, so
  // rows stay visible if both are set. A signed-out user without data or a failure gets the empty
  // card, not the skeleton.
  const { data, failure, isSignedOut, reload } = useAddresses();
  // `addresses` must be an array even while `data` is undefined, because the signed-out case reads
  // its length.
  const addresses = readRows(data);

  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <AppText kind="title" accessibilityRole="header" style={styles.title}>
          收货地址
        </AppText>
        <TextLink label="新增" onPress={() => navigation.navigate('AddAddress')} />
        <View style={styles.divider} />
        <TextLink label="管理" onPress={() => navigation.navigate('Address')} />
      </View>
      {!data && failure ? (
        <ErrorCard message={failure} onRetry={() => void reload()} />
      ) : !data && !isSignedOut ? (
        <BlocksSkeleton heights={[136]} />
      ) : addresses.length === 0 ? (
        <EmptyCard icon="homeAddress" title="暂无收货地址，可点击「新增」添加" />
      ) : (
        <Section>
          {addresses.map((address) => (
            <PlaceRow
              key={address.id}
              icon="homeAddress"
              name={formatAddressLine(address)}
              note={formatReceiver(address)}
              onPress={() => onChoose(address)}
            />
          ))}
        </Section>
      )}
    </View>
  );
}

/**
 * `filter(Boolean)` drops an empty name or number, so that no stray space remains next to the
 * other part.
 */
const formatReceiver = ({ receiver_name, mobile }: ShippingAddress) =>
  [readText(receiver_name), maskPhone(readText(mobile))].filter(Boolean).join(' ');

const styles = StyleSheet.create({
  section: { gap: space.s },
  // The links are higher than the title, because of their touch areas. The negative margin removes the extra space.
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginVertical: -5 },
  divider: { width: 1, height: 14, backgroundColor: colors.lineStrong },
  title: { flex: 1 },
});
