/*
 * Shows a cart icon with a count at its corner and opens the cart screen when pressed. The count
 * comes from the shared cart on each render. It is also part of the spoken label, unless it is 0,
 * and its badge lets touches through to the button.
 */
import { StyleSheet, View } from 'react-native';

import { Badge } from '../../components/controls/Badge';
import { IconButton } from '../../components/controls/IconButton';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useTerminalCart } from './TerminalCartProvider';

/** Opens the cart, and shows how many items it contains. */
export function CartButton() {
  const navigation = useAppNavigation();
  const count = useTerminalCart().getCartCount();
  return (
    <View>
      <IconButton
        name="xgouwuche"
        label={count > 0 ? `购物车，${count} 件` : '购物车'}
        onPress={() => navigation.navigate('TerminalCart')}
      />
      <View pointerEvents="none" style={styles.count}>
        <Badge onIcon count={count} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ count: { position: 'absolute', top: -2, right: -2 } });
