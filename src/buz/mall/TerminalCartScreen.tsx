import { StyleSheet } from 'react-native';

import { Card } from '../../components/base/Card';
import { IconButton } from '../../components/controls/IconButton';
import { Stepper } from '../../components/controls/Stepper';
import { HeaderLink } from '../../components/controls/TextLink';
import { ProductRow } from '../../components/lists/ProductRow';
import { LoadedContent } from '../../components/page/LoadedContent';
import { EmptyState, ErrorCard, ErrorState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import { getDisplayableImageUrl } from '../../services/mall/mallImages';
import { getTotalPrice, type TerminalCartItem } from '../../services/mall/terminalGoods';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { isTaken } from './isTaken';
import { SumBar } from './SumBar';
import { useMerchantsCart } from './useMerchantsCart';

const CHECKOUT = 'checkout';

/** What the merchant is about to buy. */
export function TerminalCartScreen() {
  const navigation = useAppNavigation();
  const { account, cart, merchantId } = useMerchantsCart();
  const { cartItems, failure, isLoaded } = cart;
  const { busy, isBusy, run } = useOneAtATime();

  const handleClearAll = async (dialogOrigin: DialogOrigin) => {
    const origin = { ...dialogOrigin, actionName: '清空购物车' };
    const isSure = await showConfirm(origin, '确认清空', '确定要清空购物车吗？', {
      yes: '清空',
      no: '取消',
      isDestructive: true,
    });
    if (isSure) isTaken(await cart.emptyCart(), origin);
  };
  const handleRemove = async ({ id, name }: TerminalCartItem, dialogOrigin: DialogOrigin) => {
    const origin = { ...dialogOrigin, actionName: `「${name}」` };
    const isSure = await showConfirm(origin, '确认删除', `确定要删除 ${name} 吗？`, {
      yes: '删除',
      no: '取消',
      isDestructive: true,
    });
    if (isSure) isTaken(await cart.removeFromCart(id), origin);
  };
  const handleQuantityChange = async ({ id, name }: TerminalCartItem, quantity: number) => {
    const origin = { ...createDialogOrigin(), actionName: `「${name}」` };
    isTaken(await cart.updateQuantity(id, quantity), origin);
  };
  // What is paid is what the mall has by then.
  const handleCheckout = async () => {
    if (!(await cart.settled()) || !navigation.isFocused()) return;
    const lines = cart.present();
    if (lines.length > 0) navigation.navigate('TerminalCheckout', { cartItems: lines, total: getTotalPrice(lines) });
  };

  const reload = () => void cart.loadCartFromApi();
  const isMissing = merchantId !== undefined && !isLoaded && cartItems.length === 0;
  /** What people have put in shows below the failure of an account that doesn't come. */
  const known = cartItems.length > 0 ? cartItems : account.data;
  return (
    <Screen
      header={
        <ScreenHeader
          title="购物车"
          right={
            cartItems.length > 0 && <HeaderLink label="清空" disabled={busy} onPress={() => void run(handleClearAll)} />
          }
        />
      }
      footer={
        cartItems.length > 0 && (
          <SumBar
            total={cart.getCartTotal()}
            label={`结算 (${cart.getCartCount()})`}
            busy={isBusy(CHECKOUT)}
            onPress={() => void run(CHECKOUT, handleCheckout)}
          />
        )
      }
    >
      <LoadedContent screenData={{ ...account, data: known }} skeleton={<CardsSkeleton />}>
        {() =>
          isMissing ? (
            failure ? (
              <ErrorState message={failure} onRetry={reload} />
            ) : (
              <CardsSkeleton />
            )
          ) : (
            <>
              {failure && <ErrorCard message={failure} onRetry={reload} />}
              {cartItems.length === 0 && (
                <EmptyState title="购物车是空的" action={{ label: '去购物', onPress: navigation.goBack }} />
              )}
              {cartItems.map((line) => (
                <Card key={line.id} style={styles.line}>
                  <ProductRow
                    name={line.name}
                    picture={getDisplayableImageUrl(line.image)}
                    spec={line.specLabel}
                    price={line.price}
                    cornerButton={
                      <IconButton
                        name="xshanchu"
                        size={20}
                        color="textSoft"
                        label={`删除${line.name}`}
                        style={styles.bin}
                        onPress={() => void run(line.id, (origin) => handleRemove(line, origin))}
                      />
                    }
                    endContent={
                      <Stepper
                        label={line.name}
                        min={0}
                        value={line.quantity}
                        onChange={(quantity) => void handleQuantityChange(line, quantity)}
                      />
                    }
                  />
                </Card>
              ))}
            </>
          )
        }
      </LoadedContent>
    </Screen>
  );
}

const styles = StyleSheet.create({
  line: { paddingVertical: space.m, paddingRight: space.s },
  // Beside the first line of the name, into the card's own margin.
  bin: { marginTop: -space.s },
});
