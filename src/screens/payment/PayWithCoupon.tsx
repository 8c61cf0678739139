import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { EmptyState, ErrorState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';
import { CashierPage } from './cashier/CashierPage';
import { useCashierShop } from './cashier/useCashierShop';

/**
 * Heights of the merchant card, the amount field and two payment buttons, shown as skeletons while the cashier loads.
 */
const SKELETON_HEIGHTS = [84, 172, 52, 52];

/**
 * The cashier, opened by scanning a shop's payment code. The user enters an amount and pays with coupons, WeChat or
 * Alipay.
 */
export function PayWithCoupon() {
  const { share, amount } = useParams('PayWithCoupon');
  const { isLoading, isLoggedIn } = useAuth();
  const openLogin = useRedirectToLogin();
  const { shop, loading, failure, retry } = useCashierShop(share);

  const ready = isLoggedIn && !loading && shop !== undefined;
  return (
    <View style={styles.fill}>
      {shop && share && (
        // Hide the page instead of unmounting it while the same user signs in again: it holds the typed amount and the
        // payment that is being prepared.
        <View style={ready ? styles.fill : styles.hidden}>
          <CashierPage key={shop.userKey} share={share} presetAmount={amount} shop={shop} />
        </View>
      )}
      {!ready && (
        <Screen header={<ScreenHeader title="收银台" />}>
          {isLoading ? (
            <BlocksSkeleton heights={SKELETON_HEIGHTS} />
          ) : !isLoggedIn ? (
            <EmptyState drawing="tea" title="请先登录..." action={{ label: '去登录', onPress: openLogin }} />
          ) : loading ? (
            <BlocksSkeleton heights={SKELETON_HEIGHTS} label="正在获取商家信息..." />
          ) : (
            <ErrorState title={failure} onRetry={share ? retry : undefined} />
          )}
        </Screen>
      )}
    </View>
  );
}

/**
 * Opens the login screen for a signed-out user, but only once: a user who comes back without signing in must be able to
 * leave. Returns a function that opens it again.
 */
function useRedirectToLogin() {
  const navigation = useAppNavigation();
  const { isLoading, isLoggedIn } = useAuth();
  const focused = useIsScreenVisible();
  const wasRedirected = useRef(false);
  const openLogin = () => navigation.navigate('Login');

  useEffect(() => {
    if (isLoggedIn) wasRedirected.current = false;
    if (!focused || isLoading || isLoggedIn || wasRedirected.current) return;
    wasRedirected.current = true;
    navigation.navigate('Login');
  }, [focused, isLoading, isLoggedIn, navigation]);

  return openLogin;
}

const styles = StyleSheet.create({ fill: { flex: 1 }, hidden: { display: 'none' } });
