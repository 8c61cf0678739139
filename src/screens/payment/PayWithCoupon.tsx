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
import { usePayMerchant } from './cashier/usePayMerchant';

/** The merchant, the amount, and the ways to pay it. */
const CASHIER = [84, 172, 52, 52];

/** Paying at a merchant's counter, after its collection code was scanned. */
export function PayWithCoupon() {
  const { share, amount } = useParams('PayWithCoupon');
  const { isLoading, isLoggedIn } = useAuth();
  const openLogin = useLoginFirst();
  const { counter, loading, failure, retry } = usePayMerchant(share);

  const ready = isLoggedIn && !loading && counter !== undefined;
  return (
    <View style={styles.fill}>
      {counter && share && (
        // Stays while the same person signs in again: what was typed, and the wait for WeChat's answer, must not be lost.
        <View style={ready ? styles.fill : styles.hidden}>
          <CashierPage key={counter.payer} share={share} presetAmount={amount} counter={counter} />
        </View>
      )}
      {!ready && (
        <Screen header={<ScreenHeader title="收银台" />}>
          {isLoading ? (
            <BlocksSkeleton heights={CASHIER} />
          ) : !isLoggedIn ? (
            <EmptyState drawing="tea" title="请先登录..." action={{ label: '去登录', onPress: openLogin }} />
          ) : loading ? (
            <BlocksSkeleton heights={CASHIER} label="正在获取商家信息..." />
          ) : (
            <ErrorState title={failure} onRetry={share ? retry : undefined} />
          )}
        </Screen>
      )}
    </View>
  );
}

/** Sends a signed-out user to sign in, once by itself: whoever comes back without must be able to leave. */
function useLoginFirst() {
  const navigation = useAppNavigation();
  const { isLoading, isLoggedIn } = useAuth();
  const focused = useIsScreenVisible();
  const sent = useRef(false);
  const openLogin = () => navigation.navigate('Login');

  useEffect(() => {
    if (isLoggedIn) sent.current = false;
    if (!focused || isLoading || isLoggedIn || sent.current) return;
    sent.current = true;
    navigation.navigate('Login');
  }, [focused, isLoading, isLoggedIn, navigation]);

  return openLogin;
}

const styles = StyleSheet.create({ fill: { flex: 1 }, hidden: { display: 'none' } });
