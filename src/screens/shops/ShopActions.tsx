/*
 * Renders the bar with the pay, map and chat buttons, using the shop summary for name and image
 * and the loaded detail for address, position and owner. The detail may still be loading: the map
 * button waits for a location, while the chat button can already be pressed and then waits for the
 * detail itself. Chatting requires a signed-in user, and the chat opens only if this screen is
 * still in front.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { apiService } from '../../api/ApiService';
import { Button } from '../../components/controls/Button';
import { colors, space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { openMapNavigation } from '../../platform/otherApps/openMapNavigation';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { askToSignIn } from '../../services/session/askToSignIn';
import { useAuth } from '../../services/session/AuthContext';
import type { ShopSummary } from '../../services/shops/shop';
import type { ShopPublicDetail, useShopDetail } from './useShopDetail';

interface Props {
  shop: ShopSummary;
  detail: ShopPublicDetail | undefined;
  loading: boolean;
  /**
   * Its result is awaited when the user asks for a chat before the owner is known.
   */
  loadDetail: ReturnType<typeof useShopDetail>['loadNow'];
}

/** Buttons at the bottom of the screen: pay, navigate to the shop, and chat with the merchant. */
export function ShopActions({ shop, detail, loading, loadDetail }: Props) {
  const navigation = useAppNavigation();
  const { bottom } = useSafeAreaInsets();
  const { isLoggedIn } = useAuth();
  const { busy: contacting, run } = useOneAtATime();
  const { store_address: address = '', store_latitude: latitude, store_longitude: longitude } = detail ?? {};
  const ownerId = detail?.owner_uuid;
  // An address alone is enough, but a position needs both numbers. The comparison with null
  // accepts 0, which is a valid coordinate; a plain truth check would reject it.
  const hasLocation = Boolean(address) || (latitude != null && longitude != null);

  const openNavigation = async () => {
    // Created before the map call, so that a later message belongs to the moment of the press.
    const origin = { ...createDialogOrigin(), actionName: shop.name };
    const opened = await openMapNavigation({ name: shop.name || '店铺', address, latitude, longitude });
    if (!opened) showAlert(origin, '提示', '无法打开地图，请检查是否已安装地图应用');
  };
  const contactMerchant = async () => {
    if (!isLoggedIn) return askToSignIn('联系商家');
    // `ownerId` comes from the last render and may still be undefined during loading, so in that
    // case the owner is read from the awaited result.
    const merchantId = loading ? (await loadDetail()).data?.owner_uuid : ownerId;
    // The user may have left while the detail was loading. Without an owner there is nobody to
    // write to, and the press ends here.
    if (!merchantId || !navigation.isFocused()) return;
    await apiService.ensureMerchantContact(merchantId);
    // Checked again because the contact request takes time too. Otherwise the chat could open on
    // top of a screen the user has since moved to.
    if (navigation.isFocused())
      navigation.navigate('SingleChat', { userId: merchantId, nickname: shop.name || '商家', faceUrl: shop.image });
  };

  // The chat button is marked "暂无" and faded if the loaded detail has no owner, but it isn't
  // disabled. The bottom padding is the larger of the safe area and `space.m`, so the bar keeps
  // some space on phones without an inset.
  return (
    <View style={[styles.bar, { paddingBottom: Math.max(bottom, space.m) }]}>
      <View style={styles.buttons}>
        <Button label="扫码买单" icon="xsaoyisao" style={styles.pay} onPress={() => navigation.navigate('ScanCode')} />
        <Button
          label="到店去"
          size="medium"
          kind="outline"
          disabled={!hasLocation}
          style={styles.button}
          onPress={openNavigation}
        />
        <Button
          label={`在线联系${detail && !ownerId ? ' 暂无' : ''}`}
          size="medium"
          kind="outline"
          style={[styles.button, !ownerId && !loading && styles.faint]}
          busy={contacting}
          onPress={() => run(contactMerchant)}
        />
      </View>
    </View>
  );
}

/**
 * If all three buttons fit in one row, the pay button takes 100 of 102 parts of the spare width.
 * If the other two wrap to a row of their own, they share its spare width equally.
 */
const styles = StyleSheet.create({
  bar: {
    paddingTop: space.m,
    paddingHorizontal: space.l,
    backgroundColor: colors.card,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.line,
  },
  // On narrow phones with large text, the buttons wrap to a second row.
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  pay: { flexGrow: 100, paddingHorizontal: space.s },
  button: { flexGrow: 1, minHeight: 52, paddingHorizontal: space.l },
  faint: { opacity: 0.5 },
});
